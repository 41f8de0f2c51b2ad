#pragma once

#include "engine/Math.h"
#include "engine/animation/Clip.h"
#include "engine/reflection/TextProblem.h"
#include "engine/time/Ease.h"

#include <string>
#include <vector>

// A clip as people write it by hand, for panels, flags and cameras, in JSON. Each key is [seconds, value]; what lies
// between follows the ease. Turns are pitch, yaw and roll in degrees.
//
//     { "seconds": 0.3, "ease": "OutBack",
//       "tracks": [ { "path": "Panel", "scales": [[0, [0.8, 0.8, 1]], [0.3, [1, 1, 1]]] } ],
//       "curves": [ { "method": "SetAlpha", "values": [[0, 0], [0.15, 1]] } ],
//       "events": [ { "at": 0.3, "method": "OnAnimationFinished" } ] }
struct MotionFile
{
    struct Key
    {
        float   at    = 0;
        Vector3 value = Zero;
    };

    struct Number
    {
        float at    = 0;
        float value = 0;
    };

    struct Track
    {
        std::string      path;
        std::vector<Key> places;
        std::vector<Key> turns;
        std::vector<Key> scales;
    };

    struct Curve
    {
        std::string         path;
        std::string         method;
        std::vector<Number> values;
    };

    struct Event
    {
        float       at = 0;
        std::string method;
        std::string argument;  // a whole number is passed as an int
    };

    float              seconds   = 0;
    bool               isLooping = false;
    Ease               ease      = Ease::InOutSine;
    std::vector<Track> tracks;
    std::vector<Curve> curves;
    std::vector<Event> events;
};

// Mistakes are added to `problems`, and the parts that contain them are left out.
Clip SampleMotion(const MotionFile& file, std::string_view name, TextProblems& problems);
