#include "engine/animation/Timeline.h"

#include "engine/reflection/Reflect.h"

REFLECT(TimelineClip)
{
    FIELD(at);
    FIELD(clip);
    FIELD(from);
    FIELD(speed);
    FIELD(blendSeconds);
}

REFLECT(TimelinePlace)
{
    FIELD(at);
    FIELD(position);
    FIELD(yawDegrees);
}

REFLECT(TimelineCut)
{
    FIELD(at);
    FIELD(camera);
    FIELD(blendSeconds);
}

REFLECT(TimelineSignal)
{
    FIELD(at);
    FIELD(method);
}

REFLECT(TimelineSpan)
{
    FIELD(from);
    FIELD(until);
}

REFLECT(TimelineTrack)
{
    FIELD(name);
    FIELD(object);
    FIELD(clips);
    FIELD(places);
    FIELD(cuts);
    FIELD(signals);
    FIELD(shown);
}

REFLECT(Timeline)
{
    FIELD(seconds);
    FIELD(tracks);
}
