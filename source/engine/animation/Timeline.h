#pragma once

#include "engine/Math.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// A film with several actors, ready to play. The baker makes it from a .timeline file: source/baker/timelines/README.md. Times
// are in seconds since its start, places are relative to the director's object.

// The place of an object at a time. It moves evenly from one place to the next.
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
    float                        from         = 0;  // seconds of the clip that are skipped
    float                        speed        = 1;
    float                        blendSeconds = 0.2f;
    bool                         isMirrored   = false;
    // The actor's place at the clip's first frame. From there, the clip's own movement moves the whole object.
    std::optional<TimelinePlace> start;
};

// From this time on, the actor's head follows another track's object. Without an object, it moves as in the clip.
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
    std::string method;    // of the bound object, otherwise of the director's object
    std::string argument;  // empty: the method takes none
};

struct TimelineSpan
{
    float from  = 0;
    float until = 0;
};

// All events of one object. Each list is sorted by time, and may be empty.
struct TimelineTrack
{
    std::string                 name;
    std::string                 object;  // the path below the director's object, unless code binds another
    std::vector<TimelineClip>   clips;
    std::vector<TimelineClip>   waits;  // loops that replace the clip if the scene is paused at exactly this time
    std::vector<TimelinePlace>  places;
    std::vector<TimelineCut>    cuts;
    std::vector<TimelineSignal> signals;
    std::vector<TimelineSpan>   shown;  // outside these times it is inactive
    std::vector<TimelineLook>   looks;
    std::string                 prop;            // a template from which the director creates the object
    bool                        isSpot = false;  // an empty object, only for its place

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

// The view of the director's own camera between two cuts. The views are evenly spaced from `at` to `until`.
struct TimelineShot
{
    // Its subjects are inside a picture of this width for each height; for narrower screens the director opens the lens.
    static constexpr float WidthPerHeight = 1.6f;  // between a tablet's picture and a television's

    float                     at    = 0;
    float                     until = 0;
    int                       take  = 0;
    std::string               name;  // for tools: "bowler waist"
    std::vector<TimelineView> views;

    TimelineView GetView(float seconds) const;
};

// The paths of those bones of an actor that the director moves.
struct TimelineBones
{
    std::string mover;  // the bone whose movement in a clip moves the whole actor
    std::string neck, head;
};

struct Timeline
{
    float                        seconds = 0;
    std::vector<TimelineTrack>   tracks;
    std::vector<TimelineShot>    shots;  // by take: each take films the whole scene in another way
    std::map<std::string, float> marks;  // moments to jump to
    TimelineBones                bones;
    std::vector<Vector3>         busyPlaces;  // on the ground, about a metre apart: where actors walk or cameras look
    std::vector<std::string>     warnings;    // from the baker: subjects that aren't visible, people who overlap

    int                 GetTakeCount() const { return shots.empty() ? 0 : shots.back().take + 1; }
    const TimelineShot* FindShot(int take, double now) const;  // null before the first shot
};
