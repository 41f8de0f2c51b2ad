#pragma once

#include "engine/Math.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// A film of several actors, ready to play. The baker makes it of a .timeline file: source/baker/timelines/README.md. Every time
// is in seconds since its start, and every place is relative to the director's object.

// Where an object stands; it moves evenly from one place to the next.
struct TimelinePlace
{
    float   at         = 0;
    Vector3 position   = Zero;
    float   yawDegrees = 0;
};

struct TimelineClip
{
    float                        at = 0;
    std::string                  clip;
    float                        from         = 0;  // seconds of the clip that are left out
    float                        speed        = 1;
    float                        blendSeconds = 0.2f;
    bool                         isMirrored   = false;
    // Where the actor is at the clip's first frame. The clip's own travel takes the whole object on from there.
    std::optional<TimelinePlace> start;
};

// From then on the actor's head follows another track's object. Without one it looks as its clip does.
struct TimelineLook
{
    float       at = 0;
    std::string track;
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
    std::string method;    // a reflected one, of the bound object, else of the director's
    std::string argument;  // empty: the method takes none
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
    std::vector<TimelineLook>   looks;
    std::string                 prop;            // a template of which the director makes the object
    bool                        isSpot = false;  // only a place to look at: the director makes an empty object

    bool GetIsRole() const { return !clips.empty() && clips.front().start; }
};

// The camera at one moment.
struct TimelineView
{
    Vector3 position           = Zero;
    Vector3 target             = Forward;
    float   fieldOfViewDegrees = 30;
    float   focusMetres        = 0;
};

// What the director's own camera films between two cuts. The views stand at even intervals, from `at` to `until`.
struct TimelineShot
{
    float                     at    = 0;
    float                     until = 0;
    int                       take  = 0;
    std::string               name;  // for tools: "bowler waist"
    std::vector<TimelineView> views;

    TimelineView GetView(float seconds) const;
};

// The parts of an actor's model that the director moves, by their paths.
struct TimelineBones
{
    std::string mover;  // whose travel in a clip is the whole actor's
    std::string neck, head;
};

struct Timeline
{
    float                        seconds = 0;
    std::vector<TimelineTrack>   tracks;
    std::vector<TimelineShot>    shots;  // take by take: each films the whole scene in another way
    std::map<std::string, float> marks;  // moments to jump to
    TimelineBones                bones;
    std::vector<Vector3>         busyPlaces;  // on the ground, about a metre apart: where actors go and lines of sight pass
    std::vector<std::string>     warnings;    // of the baker: subjects out of frame or hidden, bodies that overlap

    int                 GetTakeCount() const { return shots.empty() ? 0 : shots.back().take + 1; }
    const TimelineShot* FindShot(int take, double now) const;  // none before the first
};
