#pragma once

#include "engine/Service.h"
#include "engine/time/Tween.h"

#include <array>
#include <cstdint>
#include <deque>
#include <utility>

enum class TweenId : std::uint64_t { None = 0 };

// Runs tweens. They don't belong to components, and advance in the order of starting.
class Tweens : public Service<Tweens>
{
public:
    TweenId Start(Tween tween);

    // Creates and starts a tween: see Tween for the arguments.
    template <class T, class Read, class Write>
    TweenId Start(Read read, T goal, float seconds, Write write, TweenOptions options = {})
    {
        return Start(Tween(std::move(read), std::move(goal), seconds, std::move(write), std::move(options)));
    }

    void Stop(TweenId tween);    // leaves the current value, and doesn't call onEnd
    void Finish(TweenId tween);  // sets the final value, and calls onEnd
    void StopGroup(const void* group);
    bool GetIsAlive(TweenId tween) const;

private:
    friend class Engine;

    struct Running
    {
        TweenId  id;
        TweenRun run;
        double   seconds = 0;  // since its start
    };
    // By id, which is the order of starting. A deque, because a call from a tween may start others.
    using List = std::deque<Running>;

    void           Advance(TweenOptions::Clock clock, float seconds);
    static void    GoTo(TweenRun& run, double seconds);
    const Running* Find(TweenId tween) const;
    Running*       Find(TweenId tween) { return const_cast<Running*>(std::as_const(*this).Find(tween)); }

    std::array<List, 3> m_Lists;  // by TweenOptions::Clock
    std::uint64_t       m_LastId = 0;
};
