/*
 * Lists the fields of a film's data for reflection, and finds what the director's camera sees at a
 * moment. FindShot picks the shot of a take, and that shot's GetView blends between its views.
 * Both count seconds from the film's start, not from the shot's.
 */
#include "engine/animation/Timeline.h"

#include "engine/reflection/Reflect.h"

#include <algorithm>

REFLECT(TimelinePlace)
{
    FIELD(at);
    FIELD(position);
    FIELD(yawDegrees);
}

REFLECT(TimelineClip)
{
    FIELD(at);
    FIELD(clip);
    FIELD(from);
    FIELD(speed);
    FIELD(blendSeconds);
    FIELD(isMirrored);
    FIELD(start);
}

REFLECT(TimelineLook)
{
    FIELD(at);
    FIELD(track);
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
    FIELD(argument);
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
    FIELD(waits);
    FIELD(places);
    FIELD(cuts);
    FIELD(signals);
    FIELD(shown);
    FIELD(looks);
    FIELD(prop);
    FIELD(isSpot);
}

REFLECT(TimelineView)
{
    FIELD(position);
    FIELD(target);
    FIELD(fieldOfViewDegrees);
    FIELD(focusMetres);
}

REFLECT(TimelineShot)
{
    FIELD(at);
    FIELD(until);
    FIELD(take);
    FIELD(name);
    FIELD(views);
}

REFLECT(TimelineBones)
{
    FIELD(mover);
    FIELD(neck);
    FIELD(head);
}

REFLECT(Timeline)
{
    FIELD(seconds);
    FIELD(tracks);
    FIELD(shots);
    FIELD(marks);
    FIELD(bones);
    FIELD(busyPlaces);
    FIELD(warnings);
}

const TimelineShot* Timeline::FindShot(int take, double now) const
{
    // Searching from the back finds the latest shot that has started, as long as a take's shots
    // are in order of time. Its `until` isn't checked, so a shot stays current until the next one
    // starts.
    const auto shot = std::ranges::find_if(shots.rbegin(), shots.rend(),
                                           [&](const TimelineShot& each) { return each.take == take && each.at <= now; });
    return shot == shots.rend() ? nullptr : &*shot;
}

TimelineView TimelineShot::GetView(float seconds) const
{
    // Without two views, size() - 2 would wrap around below; without a length, the division would
    // be by zero.
    if (views.size() < 2 || until <= at)
        return views.empty() ? TimelineView{} : views.front();

    // With 5 views from 10 to 14 seconds, 11.5 gives 0.375 * 4 = 1.5: halfway between views[1] and
    // views[2]. At 14, steps is 4 but step stays 3, so that part becomes 1 and the result is the
    // last view.
    const float         steps = Clamp01((seconds - at) / (until - at)) * static_cast<float>(views.size() - 1);
    const std::size_t   step  = std::min(static_cast<std::size_t>(steps), views.size() - 2);
    const float         part  = steps - static_cast<float>(step);
    const TimelineView &from = views[step], &to = views[step + 1];
    return { glm::mix(from.position, to.position, part), glm::mix(from.target, to.target, part),
             Lerp(from.fieldOfViewDegrees, to.fieldOfViewDegrees, part), Lerp(from.focusMetres, to.focusMetres, part) };
}
