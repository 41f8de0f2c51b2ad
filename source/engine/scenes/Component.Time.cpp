/*
 * Forwards a component's timed calls to the scheduler, with the component as their owner, and
 * keeps the ids of its routines so that they can be stopped together.
 */
#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"

void Component::CallLater(TimedMethod method, float seconds)
{
    Scheduler::Get().m_TimedCalls.Add(*this, method, seconds);
}

void Component::CallRepeatedly(TimedMethod method, float firstAfterSeconds, float periodSeconds)
{
    // A negative period counts as 0.
    Scheduler::Get().m_TimedCalls.Add(*this, method, firstAfterSeconds, std::max(periodSeconds, 0.0f));
}

void Component::CancelCalls(TimedMethod method)
{
    Scheduler::Get().m_TimedCalls.Cancel(*this, method);
}

void Component::CancelAllCalls()
{
    Scheduler::Get().m_TimedCalls.CancelAll(*this);
}

bool Component::GetIsCallPending(TimedMethod method) const
{
    return Scheduler::Get().m_TimedCalls.GetIsPending(*this, method);
}

RoutineId Component::StartRoutine(Routine routine)
{
    if (GetIsDestroyed() || !GetGameObject().GetIsActiveInScene())
    {
        Log::Error("A routine of " + GetType().GetName() + " on \"" + GetGameObject().GetName() +
                   "\" was not started: it is inactive or destroyed.");
        return RoutineId::None;
    }

    Scheduler& scheduler = Scheduler::Get();
    // Finished routines are swept out only when the list is full, so most starts skip the search
    // and the list grows only if the living ones need the room.
    if (m_Routines.size() == m_Routines.capacity())
        std::erase_if(m_Routines, [&](RoutineId old) { return !scheduler.GetIsAlive(old); });

    // Stored before its first step, because that step may hide the object.
    const RoutineId id = scheduler.Add(std::move(routine), { .owner = &GetGameObject() });
    m_Routines.push_back(id);
    scheduler.Begin(id);
    return id;
}

void Component::StopRoutine(RoutineId routine)
{
    Scheduler::Get().Stop(routine);
}

// The list is emptied before the first stop, so a routine started by a clean-up goes into the new
// list and doesn't disturb this loop.
void Component::StopAllRoutines()
{
    // Their clean-up may start new routines, which aren't stopped.
    for (const RoutineId routine : std::exchange(m_Routines, {}))
        Scheduler::Get().Stop(routine);
}
