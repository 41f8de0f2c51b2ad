#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/time/Ease.h"

#include <functional>
#include <limits>
#include <type_traits>
#include <utility>
#include <vector>

class Transform;

struct TweenOptions
{
    enum class Clock { Real, Game, Step };  // use Step for everything that decides play
    enum class Loop { Restart, BackAndForth, Add };

    float                 delaySeconds = 0;
    Ease                  ease         = Ease::OutQuad;
    std::vector<Vector2>  curve;      // replaces the ease: pairs of time and progress, from 0 to 1
    int                   loops = 1;  // -1: endless
    Loop                  loop  = Loop::Restart;
    Clock                 clock = Clock::Real;  // menus also need to move at time scale 0
    Handle<Object>        target;  // if it is destroyed, the tween ends without onEnd; if it is inactive, the tween continues
    const void*           group = nullptr;  // for StopGroup
    std::function<void()> onStep;
    std::function<void()> onEnd;  // called once, and never inside the call that starts the tween
};

// Changes a value to a goal over time. Start it with Tweens, or add it to a sequence:
//
//     Tweens::Get().Start({ panel, &Panel::GetAlpha, &Panel::SetAlpha, 0.0f, 0.3f, { .ease = Ease::InSine } });
struct Tween
{
    // `part` includes the ease, may be outside of 0 to 1, and increases by 1 per loop if loops add up. `isFirst` is true when
    // the delay is over.
    using Step = std::function<void(double part, bool isFirst)>;

    Step         step;
    float        seconds = 0;
    TweenOptions options;

    Tween(Step stepOfTween, float length, TweenOptions optionsOfTween);

    // `read` returns the start value, and is called when the delay is over; `write` gets all values up to the goal. For
    // numbers, vectors, rotations and colours.
    template <class T, class Read, class Write, class = std::enable_if_t<std::is_invocable_v<Read>>>
    Tween(Read read, T goal, float length, Write write, TweenOptions optionsOfTween = {})
        : Tween(
              [read = std::move(read), write = std::move(write), goal, from = goal](double part, bool isFirst) mutable {
                  if (isFirst)
                      from = read();
                  write(Between(from, goal, static_cast<float>(part)));
              },
              length, std::move(optionsOfTween))
    {}

    // For a property of an object of a scene, which becomes the tween's target.
    template <class Owner, class Get, class Set, class T = std::decay_t<std::invoke_result_t<Get, const Owner&>>>
    Tween(Owner& owner, Get get, Set set, std::type_identity_t<T> goal, float length, TweenOptions optionsOfTween = {})
        : Tween([&owner, get] { return T((owner.*get)()); }, std::move(goal), length,
                [&owner, set](const T& value) { (owner.*set)(value); }, std::move(optionsOfTween))
    {
        if constexpr (std::is_same_v<Owner, Transform>)
            options.target = &owner.GetOwner();
        else
            options.target = &owner;
    }

private:
    static float      Between(float from, float to, float part) { return from + (to - from) * part; }
    static Vector2    Between(Vector2 from, Vector2 to, float part) { return from + (to - from) * part; }
    static Vector3    Between(Vector3 from, Vector3 to, float part) { return from + (to - from) * part; }
    static Quaternion Between(Quaternion from, Quaternion to, float part) { return glm::slerp(from, to, part); }
    static Color      Between(const Color& from, const Color& to, float part);
};

// A running tween, which knows which calls are still due.
class TweenRun
{
public:
    static constexpr double End = std::numeric_limits<double>::infinity();

    explicit TweenRun(Tween tween)
        : m_Tween(std::move(tween))
    {}

    void GoTo(double seconds);  // any time since its start, also an earlier one, or the end
    void Stop() { m_IsStopped = true; }

    const TweenOptions& GetOptions() const { return m_Tween.options; }
    double              GetLength() const;  // including delay and loops
    bool                GetIsOver() const { return m_IsOver || m_IsStopped; }

private:
    bool GetIsCutShort();

    Tween m_Tween;
    bool  m_HasBegun  = false;
    bool  m_IsOver    = false;
    bool  m_IsStopped = false;
};

// Combines tweens that run one after another or at the same time:
//
//     TweenSequence sequence;
//     sequence.Append(fadeIn).Join(slideUp).AppendPause(0.5f).AppendCall([] { ... });
//     Tweens::Get().Start(sequence.ToTween());
class TweenSequence
{
public:
    TweenSequence& Append(Tween tween);  // starts after all earlier ones
    TweenSequence& Join(Tween tween);    // starts together with the last one
    TweenSequence& Insert(float atSeconds, Tween tween);
    TweenSequence& AppendPause(float seconds);
    TweenSequence& AppendCall(std::function<void()> call);

    // Ignores the ease of the options, because each tween has its own. Endless tweens run once.
    Tween ToTween(TweenOptions options = {}) const;

private:
    struct Item
    {
        double   at  = 0;
        double   end = 0;
        TweenRun run;
    };
    struct Playback;

    std::vector<Item> m_Items;  // by start
    double            m_LastAt = 0;
    double            m_Length = 0;
};
