#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/Service.h"
#include "engine/time/Ease.h"

#include <cstdint>
#include <functional>
#include <memory>

enum class TweenId : std::uint64_t { None = 0 };

struct TweenOptions
{
    enum class Clock { Real, Game, Step };  // what decides play asks for Step
    enum class Loop { Restart, BackAndForth, Add };

    float                 delaySeconds = 0;
    Ease                  ease         = Ease::OutQuad;
    int                   loops        = 1;  // -1: endless
    Loop                  loop         = Loop::Restart;
    Clock                 clock        = Clock::Real;  // menus open at time scale 0
    Handle<Object>        target;           // a destroyed target ends the tween without its end call; an inactive one does not
    const void*           group = nullptr;  // StopGroup reaches only the caller's own
    std::function<void()> onStep;
    std::function<void()> onEnd;  // exactly once, and never inside the call that starts the tween
};

// Moves a value to a goal over time. Tweens belong to no component and advance in the order in which they were made.
class Tweens : public Service<Tweens>
{
public:
    Tweens();
    ~Tweens();

    // The start is read when the delay is over. T: float, Vector2, Vector3, Quaternion, Color.
    template <class T>
    TweenId Start(std::function<T()> read, T goal, float seconds, std::function<void(T)> write, TweenOptions options = {})
    {
        return Add(seconds, std::move(options),
                   [read = std::move(read), goal, write = std::move(write), from = T{}](float part, bool isFirst) mutable {
                       if (isFirst)
                           from = read();
                       write(Between(from, goal, part));
                   });
    }

    void Stop(TweenId tween);    // where it is, without its end call
    void Finish(TweenId tween);  // jumps to its end, with its end call
    void StopGroup(const void* group);
    bool GetIsAlive(TweenId tween) const;

private:
    friend class Engine;
    friend class TweenSequence;

    // Part is eased and may leave 0 to 1. `isFirst` when the delay is over, and again for every loop that adds.
    using Step = std::function<void(float part, bool isFirst)>;
    TweenId Add(float seconds, TweenOptions options, Step step);
    void    Advance(TweenOptions::Clock clock, float seconds);

    static float      Between(float from, float to, float part) { return from + (to - from) * part; }
    static Vector2    Between(Vector2 from, Vector2 to, float part) { return from + (to - from) * part; }
    static Vector3    Between(Vector3 from, Vector3 to, float part) { return from + (to - from) * part; }
    static Quaternion Between(Quaternion from, Quaternion to, float part) { return glm::slerp(from, to, part); }
    static Color      Between(const Color& from, const Color& to, float part);

    struct List;
    std::unique_ptr<List> m_List;
};
