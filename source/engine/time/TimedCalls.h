#pragma once

#include "engine/Handle.h"
#include "engine/time/TimedMethod.h"

#include <cstdint>
#include <map>
#include <utility>

// Calls of components' methods after some game time, which is counted in fixed steps: they come at the same step at any
// frame rate. A component's own functions, such as CallLater, stand in front of this.
class TimedCalls
{
public:
    static constexpr float Once = -1;

    void Add(Component& component, TimedMethod method, float seconds, float periodSeconds = Once);
    void Cancel(const Component& component, TimedMethod method);  // every pending one of that method
    void CancelAll(const Component& component);
    bool GetIsPending(const Component& component, TimedMethod method) const;

    // Once a fixed step. While time stands still, once a frame: calls without a delay come all the same.
    void Run();

private:
    struct Call
    {
        Handle<Component>    component;
        TimedMethod::Pointer method        = nullptr;
        float                periodSeconds = Once;
        // Never in the step or frame of the scheduling call.
        std::int64_t         earliestStep  = 0;
        std::int64_t         earliestFrame = 0;
    };
    using Moment = std::pair<double, std::uint64_t>;  // due game time, then the order of scheduling

    void Schedule(const Moment& moment, Call call);

    std::map<Moment, Call> m_Calls;
    std::uint64_t          m_LastOrder = 0;
};
