/*
 * Keeps the running tweens in one list per clock, and moves a whole list on by the seconds that
 * passed on its clock. Stopping or finishing only marks a tween; Advance removes it after its
 * loop, so indices stay valid while tweens run.
 */
#include "engine/time/Tweens.h"

#include "engine/Attempt.h"

#include <algorithm>
#include <string>

TweenId Tweens::Start(Tween tween)
{
    const auto id   = static_cast<TweenId>(++m_LastId);
    List&      list = m_Lists[static_cast<std::size_t>(tween.options.clock)];
    list.push_back({ id, TweenRun(std::move(tween)) });
    return id;
}

void Tweens::Advance(TweenOptions::Clock clock, float seconds)
{
    // At time scale 0, even tweens without a length wait.
    if (seconds <= 0)
        return;

    List&             list  = m_Lists[static_cast<std::size_t>(clock)];
    // Tweens that these calls add to the list land behind `count`, and wait for the next Advance.
    const std::size_t count = list.size();
    for (std::size_t i = 0; i < count; ++i)
        GoTo(list[i].run, list[i].seconds += seconds);
    std::erase_if(list, [](const Running& tween) { return tween.run.GetIsOver(); });
}

void Tweens::GoTo(TweenRun& run, double seconds)
{
    // A failed tween is stopped, or it would be tried again in the next Advance.
    if (!Attempt([&] { run.GoTo(seconds); }, "A tween"))
        run.Stop();
}

const Tweens::Running* Tweens::Find(TweenId tween) const
{
    for (const List& list : m_Lists)
    {
        // Ids rise and removal keeps the order, so each list is sorted.
        const auto found = std::ranges::lower_bound(list, tween, {}, &Running::id);
        if (found != list.end() && found->id == tween && !found->run.GetIsOver())
            return &*found;
    }
    return nullptr;
}

void Tweens::Stop(TweenId tween)
{
    if (Running* running = Find(tween))
        running->run.Stop();
}

void Tweens::Finish(TweenId tween)
{
    if (Running* running = Find(tween))
        GoTo(running->run, TweenRun::End);
}

void Tweens::StopGroup(const void* group)
{
    for (List& list : m_Lists)
        for (Running& tween : list)
            if (group && tween.run.GetOptions().group == group)
                tween.run.Stop();
}

bool Tweens::GetIsAlive(TweenId tween) const
{
    return Find(tween) != nullptr;
}
