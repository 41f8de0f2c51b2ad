/*
 * Creates the descriptions of waits and drives nested coroutines. Each promise points to the
 * routine it runs inside itself, so Run and GetWait follow this chain to the innermost one, which
 * is the only one that is really waiting.
 */
#include "engine/time/Routine.h"

Wait NextPass()
{
    return {};
}

Wait EndOfFrame()
{
    return { .kind = Wait::Kind::EndOfFrame };
}

Wait Seconds(float gameSeconds)
{
    return { .kind = Wait::Kind::GameSeconds, .seconds = gameSeconds };
}

Wait RealSeconds(float seconds)
{
    return { .kind = Wait::Kind::RealSeconds, .seconds = seconds };
}

Wait For(RoutineId routine)
{
    return { .kind = Wait::Kind::Routine, .routine = routine };
}

// Runs the innermost routine. When it ends, the one that waits for it continues immediately.
void Routine::Run(Coroutine coroutine)
{
    promise_type& promise = coroutine.promise();
    if (promise.inner)
    {
        Run(promise.inner);
        if (!promise.inner.done())
            return;
        // Must be cleared before the outer coroutine resumes: that destroys the finished inner
        // one, and may set a new one here.
        promise.inner = nullptr;
    }
    coroutine.resume();
}

bool Routine::Resume()
{
    Run(m_Coroutine);
    if (!m_Coroutine.done())
        return true;
    if (m_Coroutine.promise().error)
        std::rethrow_exception(m_Coroutine.promise().error);
    return false;
}

const Wait& Routine::GetWait() const
{
    Coroutine innermost = m_Coroutine;
    while (innermost.promise().inner)
        innermost = innermost.promise().inner;
    return innermost.promise().wait;
}

bool Routine::promise_type::InnerAwaiter::await_ready()
{
    // The inner routine starts at once. If it ends without waiting, the outer one isn't suspended
    // at all.
    Run(routine.m_Coroutine);
    if (routine.m_Coroutine.done())
        return true;
    outer.inner = routine.m_Coroutine;
    return false;
}

void Routine::promise_type::InnerAwaiter::await_resume()
{
    // Throws at the outer routine's co_await, where it can be caught; otherwise it passes outwards
    // level by level.
    if (routine.m_Coroutine.promise().error)
        std::rethrow_exception(routine.m_Coroutine.promise().error);
}
