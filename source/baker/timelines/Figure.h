#pragma once

#include "baker/cast/Skeleton.h"
#include "engine/animation/Clip.h"
#include "engine/animation/Timeline.h"

// A track together with its clips: tells where its object is at a moment, as the director will show it. Props follow it, shots
// aim at it and checks measure it.
struct StagedFigure
{
    TimelineTrack     track;
    std::vector<Clip> clips;  // of the track's entries

    TimelinePlace GetPlace(float seconds) const;  // of the whole object
    bool          GetIsShown(float seconds) const;

    // Of a person
    Vector3 GetBone(Bone bone, float seconds, Vector3 onBone = Zero) const;
    Vector3 GetPalm(Side side, float seconds) const;

    // Between a person's eyes; of anything else, its place.
    Vector3 GetEyes(float seconds) const;
};

const StagedFigure* FindFigure(const std::vector<StagedFigure>& figures, std::string_view name);
