/*
 * Plays tweens to any point in time, forwards or backwards, and combines them into sequences.
 * TweenRun turns a time into a count of loops, GetPart turns that into progress, and the step
 * function writes the value. A sequence holds runs with their start and end. ToTween packs copies
 * of them into a Playback, which is the step of one outer tween, so only the outer tween's clock
 * counts.
 */
#include "engine/time/Tween.h"

#include "engine/Log.h"

#include <algorithm>
#include <cmath>
#include <utility>
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/spline.hpp>

namespace
{
// Avoids divisions by 0; much shorter than a frame.
constexpr double ShortestSeconds = 1e-6;

// A smooth curve through the points.
float Follow(const std::vector<Vector2>& curve, float part)
{
    // The points must be sorted by x. The next point lies strictly behind `part`, so `to.x` is
    // greater than `from.x` and no division below is by 0. Outside of the curve, the height of its
    // first or last point is kept.
    const auto next = std::ranges::upper_bound(curve, part, {}, &Vector2::x);
    if (next == curve.begin() || next == curve.end())
        return next == curve.begin() ? next->y : curve.back().y;

    const Vector2 from = *std::prev(next), to = *next;
    const Vector2 before = std::prev(next) == curve.begin() ? from : *std::prev(next, 2);
    const Vector2 after  = std::next(next) == curve.end() ? to : *std::next(next);
    // The slope between two points, scaled to the width of this segment. With points (0, 0), (0.5,
    // 0.8) and (1, 1), the middle of the first segment gets the slopes 0.8 and 0.5, and a height
    // of 0.4375.
    const auto    slope  = [&](Vector2 a, Vector2 b) { return (b - a) / (b.x - a.x) * (to.x - from.x); };
    return glm::hermite(from, slope(before, to), to, slope(from, after), (part - from.x) / (to.x - from.x)).y;
}

float Apply(const TweenOptions& options, float part)
{
    return options.curve.empty() ? Apply(options.ease, part) : Follow(options.curve, part);
}

double GetPart(const TweenOptions& options, double loops, bool isOver)
{
    // At the end, the last loop counts as complete: 3 loops stop at whole 2 and part 1, not at 3
    // and 0, which would jump back to the start. Back and forth, 2 loops give whole 1, and so end
    // at progress 0.
    const double whole = isOver ? std::max(options.loops - 1, 0) : std::floor(loops);
    const float  part  = isOver ? 1 : static_cast<float>(loops - whole);
    switch (options.loop)
    {
    case TweenOptions::Loop::BackAndForth: return Apply(options, std::fmod(whole, 2) == 0 ? part : 1 - part);
    case TweenOptions::Loop::Add: return whole + Apply(options, part);
    default: return Apply(options, part);
    }
}
}

Tween::Tween(Step stepOfTween, float length, TweenOptions optionsOfTween)
    : step(std::move(stepOfTween))
    , seconds(length)
    , options(std::move(optionsOfTween))
{
    if (std::isfinite(length) && std::isfinite(options.delaySeconds))
        return;
    Log::Error("A tween can't last " + std::to_string(length) + " s after " + std::to_string(options.delaySeconds) +
               " s. It jumps to its goal.");
    seconds              = 0;
    options.delaySeconds = 0;
}

Color Tween::Between(const Color& from, const Color& to, float part)
{
    return { Between(from.red, to.red, part), Between(from.green, to.green, part), Between(from.blue, to.blue, part),
             Between(from.alpha, to.alpha, part) };
}

double TweenRun::GetLength() const
{
    const TweenOptions& options = m_Tween.options;
    return options.delaySeconds + std::max<double>(m_Tween.seconds, ShortestSeconds) * options.loops;
}

bool TweenRun::GetIsCutShort()
{
    const Handle<Object>& target = m_Tween.options.target;
    // An empty id means that no target was set; a set id without an object means that the target
    // was destroyed.
    m_IsStopped                  = m_IsStopped || (target.GetId() != ObjectId{} && !target);
    return m_IsStopped;
}

void TweenRun::GoTo(double seconds)
{
    const TweenOptions& options = m_Tween.options;
    const double        moving  = seconds - options.delaySeconds;
    if (GetIsCutShort() || (moving < 0 && !m_HasBegun))
        return;

    const double loops   = std::max(moving, 0.0) / std::max<double>(m_Tween.seconds, ShortestSeconds);
    const bool   isOver  = seconds == End || (options.loops >= 0 && loops >= options.loops);
    // Going backwards clears this again, so onEnd runs once more when the end is reached anew, but
    // not on repeated calls at the end.
    const bool   wasOver = std::exchange(m_IsOver, isOver);
    if (isOver && wasOver)
        return;

    // Each of these calls may stop or finish this tween, or destroy its target.
    m_Tween.step(GetPart(options, loops, isOver), !std::exchange(m_HasBegun, true));
    if (options.onStep && !GetIsCutShort())
        options.onStep();
    if (options.onEnd && !GetIsCutShort() && isOver)
        options.onEnd();
}

// Plays a sequence as one tween, whose part increases by 1 per loop.
struct TweenSequence::Playback
{
    std::vector<Item>  items;
    double             length = 0;
    TweenOptions::Loop loop   = TweenOptions::Loop::Restart;
    double             now    = 0;
    double             loops  = 0;  // finished loops

    void operator()(double part, bool)
    {
        // Plays every loop to its end, even if a slow frame skips it, so that all its calls run.
        for (; part > loops + 1; ++loops)
        {
            // With a length of 2 s and a part of 1.25, a restarting sequence goes to 2 s, back to
            // 0 and on to 0.5 s; back and forth, it goes to 2 s and back to 1.5 s.
            GoTo(GetIsBackwards() ? 0 : length);
            if (loop != TweenOptions::Loop::BackAndForth)
                GoTo(0);
        }
        GoTo((GetIsBackwards() ? loops + 1 - part : part - loops) * length);
    }

    bool GetIsBackwards() const { return loop == TweenOptions::Loop::BackAndForth && std::fmod(loops, 2) == 1; }

    void GoTo(double seconds)
    {
        const double last = std::exchange(now, seconds);
        if (seconds >= last)
        {
            for (Item& item : items)
                if (item.at <= seconds)
                    item.run.GoTo(seconds < item.end ? seconds - item.at : TweenRun::End);
            return;
        }
        // In reverse order, because otherwise the start value of the wrong tween would remain if two change the same value.
        for (std::size_t i = items.size(); i-- > 0;)
            if (items[i].at <= last && seconds < items[i].end)
                items[i].run.GoTo(std::max(seconds - items[i].at, 0.0));
    }
};

TweenSequence& TweenSequence::Append(Tween tween)
{
    return Insert(static_cast<float>(m_Length), std::move(tween));
}

TweenSequence& TweenSequence::Join(Tween tween)
{
    return Insert(static_cast<float>(m_LastAt), std::move(tween));
}

TweenSequence& TweenSequence::Insert(float atSeconds, Tween tween)
{
    // An endless tween would have no end at which the next one could start.
    tween.options.loops = std::max(tween.options.loops, 1);
    m_LastAt            = std::max(atSeconds, 0.0f);

    TweenRun     run(std::move(tween));
    const double end   = m_LastAt + run.GetLength();
    const auto   place = std::ranges::upper_bound(m_Items, m_LastAt, {}, &Item::at);
    m_Items.insert(place, { m_LastAt, end, std::move(run) });
    m_Length = std::max(m_Length, end);
    return *this;
}

TweenSequence& TweenSequence::AppendPause(float seconds)
{
    // Leaves m_LastAt alone: a Join after a pause still starts together with the last tween, not
    // after the pause.
    m_Length += std::max(seconds, 0.0f);
    return *this;
}

TweenSequence& TweenSequence::AppendCall(std::function<void()> call)
{
    return Append(Tween([](double, bool) {}, 0, { .onEnd = std::move(call) }));
}

Tween TweenSequence::ToTween(TweenOptions options) const
{
    // The playback counts the loops itself, so the outer tween has to hand it a part that rises by
    // 1 per loop.
    Playback playback{ m_Items, m_Length, options.loop };
    options.ease = Ease::Linear;
    options.loop = TweenOptions::Loop::Add;
    return Tween(std::move(playback), static_cast<float>(m_Length), std::move(options));
}
