/*
 * Keeps calls of component methods in a map sorted by game time, then by order of scheduling, and
 * makes those that are due. Add checks the times and turns the method into a pointer, Schedule
 * stores the call, and Run takes due calls from the front. Each call leaves the map before it is
 * made, so its method may add or cancel others.
 */
#include "engine/time/TimedCalls.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <cmath>

namespace
{
// The length of a step is rounded. Without this tolerance, 2 s could last one step longer.
constexpr double CallRoundingPartOfStep = 0.01;

// Null, with a message in the log, if there is no such reflected method.
TimedMethod::Pointer FindPointer(const Component& component, TimedMethod method)
{
    if (method.pointer)
        return method.pointer;
    const Method* found = component.GetType().FindMethod(method.name);
    if (found && found->timedCall)
        return found->timedCall;
    Log::Error("No timed call of " + component.GetType().GetName() + "." + method.name +
               ": there is no reflected method of that name without arguments.");
    return nullptr;
}
}

void TimedCalls::Add(Component& component, TimedMethod method, float seconds, float periodSeconds)
{
    // A NaN in a key would break the order of the map, and an infinite delay would never be over.
    if (!std::isfinite(seconds) || !std::isfinite(periodSeconds))
    {
        Log::Error("No timed call of " + component.GetType().GetName() + ": its delay of " + std::to_string(seconds) +
                   " s, or its period of " + std::to_string(periodSeconds) + " s, is no finite number.");
        return;
    }
    if (const TimedMethod::Pointer found = FindPointer(component, method))
        Schedule({ Clock::Get().GetGameSeconds() + std::max(seconds, 0.0f), ++m_LastOrder },
                 { &component, found, periodSeconds });
}

// Waits for the next step or frame even without a delay, because a method that schedules itself
// again could otherwise keep Run busy forever.
void TimedCalls::Schedule(const Moment& moment, Call call)
{
    call.earliestStep  = Clock::Get().GetStepNumber() + 1;
    call.earliestFrame = Clock::Get().GetFrameNumber() + 1;
    m_Calls.emplace(moment, std::move(call));
}

void TimedCalls::Cancel(const Component& component, TimedMethod method)
{
    const TimedMethod::Pointer wanted = FindPointer(component, method);
    std::erase_if(m_Calls,
                  [&](const auto& entry) { return entry.second.component == &component && entry.second.method == wanted; });
}

void TimedCalls::CancelAll(const Component& component)
{
    std::erase_if(m_Calls, [&](const auto& entry) { return entry.second.component == &component; });
}

bool TimedCalls::GetIsPending(const Component& component, TimedMethod method) const
{
    const TimedMethod::Pointer wanted = FindPointer(component, method);
    return std::ranges::any_of(
        m_Calls, [&](const auto& entry) { return entry.second.component == &component && entry.second.method == wanted; });
}

void TimedCalls::Run()
{
    const Clock& clock = Clock::Get();
    // With steps of 0.02 s, the tolerance is 0.0002 s, so a call due at 2 s already runs at 1.9999
    // s.
    const double now   = clock.GetGameSeconds() + clock.GetStepSeconds() * CallRoundingPartOfStep;

    // Searches the next call each time, because a call may schedule and cancel others.
    for (auto next = m_Calls.begin(); next != m_Calls.end() && next->first.first <= now;)
    {
        const Moment moment  = next->first;
        const bool   isEarly = clock.GetIsInStep() ? next->second.earliestStep > clock.GetStepNumber()
                                                   : next->second.earliestFrame > clock.GetFrameNumber();
        if (!isEarly)
        {
            // Moved out first, because the method may cancel calls and so erase entries while this
            // one is in use.
            const Call call = std::move(next->second);
            m_Calls.erase(next);
            // If the component is gone, the call is dropped, and a repeated one isn't scheduled
            // again.
            if (Component* component = call.component.Get())
            {
                // Scheduled again before it is called, so that it can cancel itself.
                if (call.periodSeconds != Once)
                    Schedule({ moment.first + std::max(call.periodSeconds, 0.0f), moment.second }, call);
                Attempt([&] { (component->*call.method)(); },
                        [&] { return "A timed call of " + component->GetType().GetName(); });
            }
        }
        // Goes on behind this moment, so a call that is still too early stays in the map and is
        // passed. A period of 0 puts the call back at the same moment, which is passed as well.
        next = m_Calls.upper_bound(moment);
    }
}
