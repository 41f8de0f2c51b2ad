#pragma once

#include "engine/Math.h"
#include "engine/reflection/Type.h"

#include <string>
#include <vector>

// The movement of one object of a model, with keys at intervals of Clip::secondsPerKey. A list with one key is constant.
// Without keys the model keeps its own values, so that one clip fits bodies of several sizes.
struct ClipTrack
{
    std::string             path;  // from the animator's object: "MainRoot/Root_J/Spine_J"; empty: itself
    std::vector<Vector3>    positions;
    std::vector<Quaternion> rotations;
    std::vector<Vector3>    scales;
};

// A number that changes during the clip, such as an image's alpha. It is passed to a reflected method whenever it changes.
struct ClipCurve
{
    std::string        path;
    std::string        method;  // "SetAlpha"
    std::vector<float> values;  // as the keys of a track
};

// Calls a reflected method of the animator's object at this time of the clip.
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
    std::vector<ClipCurve> curves;
    std::vector<ClipEvent> events;  // by time
};
