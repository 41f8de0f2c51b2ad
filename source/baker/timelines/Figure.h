#pragma once

#include "baker/cast/Skeleton.h"
#include "engine/animation/Clip.h"
#include "engine/animation/Timeline.h"

// A track with its clips. It computes where an object is at each time, for props that follow it, cameras that aim at it, and
// checks.
struct StagedFigure
{
    TimelineTrack     track;
    std::vector<Clip> clips;  // of the track's entries

    TimelinePlace GetPlace(float seconds) const;  // of the object itself
    bool          GetIsShown(float seconds) const;

    // Only for people
    Vector3 GetBone(Bone bone, float seconds, Vector3 onBone = Zero) const;
    Vector3 GetPalm(Side side, float seconds) const;

    // The point between a person's eyes; for other objects their place.
    Vector3 GetEyes(float seconds) const;
};

const StagedFigure* FindFigure(const std::vector<StagedFigure>& figures, std::string_view name);
