#include "engine/time/TimedCalls.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <cmath>

namespace
{
// The length of a step is a rounded number: without this part of a step, 2 s could last one step longer.
constexpr double CallRoundingPartOfStep = 0.01;

bool GetIsOf(const Component& component, std::string_view method, const Handle<Component>& owner, const Method& pending)
{
    return owner == &component && pending.name == method;
}
}

void TimedCalls::Add(Component& component, std::string_view method, float seconds, float periodSeconds)
{
    const std::string name = component.GetType().GetName() + "." + std::string(method);
    if (!std::isfinite(seconds) || !std::isfinite(periodSeconds))
    {
        Log::Error("No timed call of " + name + ": its delay of " + std::to_string(seconds) + " s, or its period of " +
                   std::to_string(periodSeconds) + " s, is no finite number.");
        return;
    }
    const Method* found = component.GetType().FindMethod(method);
    if (!found)
    {
        Log::Error("No timed call of " + name + ": there is no described method of that name.");
        return;
    }
    Schedule({ Clock::Get().GetGameSeconds() + std::max(seconds, 0.0f), ++m_LastOrder }, { &component, found, periodSeconds });
}

void TimedCalls::Schedule(const Moment& moment, Call call)
{
    call.earliestStep  = Clock::Get().GetStepNumber() + 1;
    call.earliestFrame = Clock::Get().GetFrameNumber() + 1;
    m_Calls.emplace(moment, std::move(call));
}

void TimedCalls::Cancel(const Component& component, std::string_view method)
{
    std::erase_if(m_Calls,
                  [&](const auto& entry) { return GetIsOf(component, method, entry.second.component, *entry.second.method); });
}

void TimedCalls::CancelAll(const Component& component)
{
    std::erase_if(m_Calls, [&](const auto& entry) { return entry.second.component == &component; });
}

bool TimedCalls::GetIsPending(const Component& component, std::string_view method) const
{
    return std::ranges::any_of(
        m_Calls, [&](const auto& entry) { return GetIsOf(component, method, entry.second.component, *entry.second.method); });
}

void TimedCalls::Run()
{
    const Clock& clock = Clock::Get();
    const double now   = clock.GetGameSeconds() + clock.GetStepSeconds() * CallRoundingPartOfStep;

    // Any call may schedule and cancel others, so the next one is looked up after each.
    for (auto next = m_Calls.begin(); next != m_Calls.end() && next->first.first <= now;)
    {
        const Moment moment  = next->first;
        const bool   isEarly = clock.GetIsInStep() ? next->second.earliestStep > clock.GetStepNumber()
                                                   : next->second.earliestFrame > clock.GetFrameNumber();
        if (!isEarly)
        {
            const Call call = std::move(next->second);
            m_Calls.erase(next);
            if (Component* component = call.component.Get())
            {
                // Scheduled again first, so that it can cancel itself.
                if (call.periodSeconds != Once)
                    Schedule({ moment.first + std::max(call.periodSeconds, 0.0f), moment.second }, call);
                Run(*component, *call.method);
            }
        }
        next = m_Calls.upper_bound(moment);
    }
}

void TimedCalls::Run(Component& component, const Method& method) const
{
    Attempt([&] { method.call(dynamic_cast<void*>(&component), {}); },
            [&] { return "The timed call of " + component.GetType().GetName() + "." + method.name; });
}
