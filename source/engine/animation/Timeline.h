#pragma once

#include "engine/Math.h"

#include <string>
#include <vector>

// A film of several actors, as people write it in JSON. Every time is in seconds since its start.
//
//     { "seconds": 12,
//       "tracks": [
//         { "name": "striker",
//           "clips":  [ { "at": 0, "clip": "Clips/Batsman/Walk" }, { "at": 4, "clip": "Clips/Batsman/Wave" } ],
//           "places": [ { "at": 0, "position": [0, 0, 9] }, { "at": 4, "position": [0, 0, 3], "yawDegrees": 180 } ] },
//         { "name": "camera",  "cuts": [ { "at": 0, "camera": "Cameras/Wide" }, { "at": 5, "camera": "Cameras/Close" } ] },
//         { "name": "signals", "signals": [ { "at": 2.5, "method": "ShowTossCall" } ] },
//         { "name": "flag", "object": "Props/Flag", "shown": [ { "from": 6, "until": 9 } ] } ] }

struct TimelineClip
{
    float       at = 0;
    std::string clip;
    float       from         = 0;  // seconds of the clip that are left out
    float       speed        = 1;
    float       blendSeconds = 0.2f;
};

// Where the object stands within its parent; it moves evenly from one place to the next.
struct TimelinePlace
{
    float   at         = 0;
    Vector3 position   = Zero;
    float   yawDegrees = 0;
};

struct TimelineCut
{
    float       at = 0;
    std::string camera;  // a virtual camera below the director; the bound object shows what it sees
    float       blendSeconds = 0;
};

struct TimelineSignal
{
    float       at = 0;
    std::string method;  // a described one without argument, of the bound object, else of the director's
};

struct TimelineSpan
{
    float from  = 0;
    float until = 0;
};

// What happens to one object. Lists that aren't needed stay empty; each is ordered by time.
struct TimelineTrack
{
    std::string                 name;
    std::string                 object;  // the path below the director's object, unless code binds another
    std::vector<TimelineClip>   clips;
    std::vector<TimelinePlace>  places;
    std::vector<TimelineCut>    cuts;
    std::vector<TimelineSignal> signals;
    std::vector<TimelineSpan>   shown;  // it is inactive at all other times
};

struct Timeline
{
    float                      seconds = 0;
    std::vector<TimelineTrack> tracks;
};
