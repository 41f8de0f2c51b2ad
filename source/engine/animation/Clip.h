#pragma once

#include "engine/Math.h"
#include "engine/reflection/Type.h"

#include <string>
#include <vector>

// The movement of one object of a model, at even intervals of Clip::secondsPerKey. A list of one key holds still.
struct ClipTrack
{
    std::string             path;  // from the animator's object: "MainRoot/Root_J/Spine_J"; empty: itself
    std::vector<Vector3>    positions;
    std::vector<Quaternion> rotations;
    std::vector<Vector3>    scales;
};

// Calls a described method of the animator's object when the clip passes a moment.
struct ClipEvent
{
    float           seconds = 0;
    std::string     method;
    MessageArgument argument;
};

struct Clip
{
    std::string            name;
    float                  seconds       = 0;
    float                  secondsPerKey = 1.0f / 30;
    bool                   isLooping     = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;  // by time
};
