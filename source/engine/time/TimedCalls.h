#pragma once

#include "engine/Handle.h"
#include "engine/time/TimedMethod.h"

#include <cstdint>
#include <map>
#include <utility>

// Calls methods of components after some game time, counted in fixed steps, so that they run in the same step at any frame
// rate. Used by functions of Component, such as CallLater.
class TimedCalls
{
public:
    static constexpr float Once = -1;

    void Add(Component& component, TimedMethod method, float seconds, float periodSeconds = Once);
    void Cancel(const Component& component, TimedMethod method);  // drops all pending calls of this method
    void CancelAll(const Component& component);
    bool GetIsPending(const Component& component, TimedMethod method) const;

    // Called in each fixed step; while time is stopped, in each frame, for calls without a delay.
    void Run();

private:
    struct Call
    {
        Handle<Component>    component;
        TimedMethod::Pointer method        = nullptr;
        float                periodSeconds = Once;
        // At least one step or frame after scheduling.
        std::int64_t         earliestStep  = 0;
        std::int64_t         earliestFrame = 0;
    };
    using Moment = std::pair<double, std::uint64_t>;  // the game time, then the order of scheduling

    void Schedule(const Moment& moment, Call call);

    std::map<Moment, Call> m_Calls;
    std::uint64_t          m_LastOrder = 0;
};
