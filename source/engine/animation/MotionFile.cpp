/*
 * Turns a motion written by hand into a clip with evenly spaced keys. SampleMotion checks the
 * length and then reads each list of keys at every step, through Sample and GetAt. Turns are
 * blended as degrees and converted only afterwards, so a turn from 0 to 360 really goes round. A
 * list with mistakes is reported and left empty, while the others are still sampled.
 */
#include "engine/animation/MotionFile.h"

#include "engine/reflection/Reflect.h"

#include <algorithm>
#include <charconv>
#include <cmath>

REFLECT(MotionFile::Key)
{
    FIELD(at);
    FIELD(value);
}

REFLECT(MotionFile::Number)
{
    FIELD(at);
    FIELD(value);
}

REFLECT(MotionFile::Track)
{
    FIELD(path);
    FIELD(places);
    FIELD(turns);
    FIELD(scales);
}

REFLECT(MotionFile::Curve)
{
    FIELD(path);
    FIELD(method);
    FIELD(values);
}

REFLECT(MotionFile::Event)
{
    FIELD(at);
    FIELD(method);
    FIELD(argument);
}

REFLECT(MotionFile)
{
    FIELD(seconds);
    FIELD(isLooping);
    FIELD(ease);
    FIELD(tracks);
    FIELD(curves);
    FIELD(events);
}

namespace
{
// As many as there are frames.
constexpr float KeysPerSecond = 60;

constexpr float LongestSeconds = 600;

// Needs at least one key. Before the first key and after the last, their values hold. With keys at
// 0 and 0.2, the ease gets 0.25 at 0.05 seconds.
template <class Key>
auto GetAt(const std::vector<Key>& keys, float seconds, Ease ease)
{
    // Finds the first key that is later than the time, so the divisor below is never 0. Of several
    // keys with the same time, the last one counts, which makes a sudden jump possible.
    const auto next = std::ranges::upper_bound(keys, seconds, {}, &Key::at);
    if (next == keys.begin())
        return next->value;
    const Key& last = *std::prev(next);
    if (next == keys.end())
        return last.value;
    return last.value + (next->value - last.value) * Apply(ease, (seconds - last.at) / (next->at - last.at));
}

template <class Key, class Value, class Convert>
std::vector<Value> Sample(const MotionFile& file, const std::vector<Key>& keys, float secondsPerKey, Convert convert)
{
    std::vector<Value> values;
    if (keys.empty())
        return values;
    // Rounded, because the division may give slightly less than a whole number, and the last key
    // would be lost. The loop includes both ends, so there is one key more than there are steps.
    const int last = static_cast<int>(std::lround(file.seconds / secondsPerKey));
    for (int i = 0; i <= last; ++i)
        values.push_back(convert(GetAt(keys, static_cast<float>(i) * secondsPerKey, file.ease)));
    return values;
}

// Only text that is a number from beginning to end becomes an int: "12" does, while "12a" and
// "1.5" stay text.
MessageArgument ReadArgument(const std::string& text)
{
    int        number = 0;
    const auto end    = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty())
        return {};
    return end.ptr == text.data() + text.size() ? MessageArgument(number) : MessageArgument(text);
}
}

Clip SampleMotion(const MotionFile& file, std::string_view name, TextProblems& problems)
{
    Clip clip{ .name = std::string(name), .seconds = file.seconds, .isLooping = file.isLooping };
    // Written as a negation so that a length that is not a number is refused too.
    if (!(file.seconds > 0 && file.seconds <= LongestSeconds))
    {
        problems.push_back({ .text = "It must last some seconds, up to 600." });
        return clip;
    }

    // The last key stands exactly at the end.
    clip.secondsPerKey = file.seconds / std::ceil(file.seconds * KeysPerSecond);
    const auto sample  = [&]<class Value>(const auto& keys, auto convert, std::vector<Value>& values) {
        // The search in GetAt relies on this order.
        if (!std::ranges::is_sorted(keys, {}, [](const auto& key) { return key.at; }))
            problems.push_back({ .text = "Keys must stand in the order of their seconds." });
        else
            values = Sample<std::decay_t<decltype(keys[0])>, Value>(file, keys, clip.secondsPerKey, convert);
    };
    for (const MotionFile::Track& track : file.tracks)
    {
        ClipTrack& made = clip.tracks.emplace_back(ClipTrack{ .path = track.path });
        sample(track.places, std::identity(), made.positions);
        sample(track.turns, &FromEulerDegrees, made.rotations);
        sample(track.scales, std::identity(), made.scales);
    }
    for (const MotionFile::Curve& curve : file.curves)
    {
        ClipCurve& made = clip.curves.emplace_back(ClipCurve{ .path = curve.path, .method = curve.method });
        sample(curve.values, std::identity(), made.values);
    }
    // Rig::Show reads the last value of a curve without checking whether there is one. Tracks may
    // keep empty lists, because Rig::GetPose checks each of them.
    std::erase_if(clip.curves, [](const ClipCurve& curve) { return curve.values.empty(); });

    for (const MotionFile::Event& event : file.events)
        clip.events.push_back({ event.at, event.method, ReadArgument(event.argument) });
    // Events may be written in any order; those with the same time keep the order of the file.
    std::ranges::stable_sort(clip.events, {}, &ClipEvent::seconds);
    return clip;
}
