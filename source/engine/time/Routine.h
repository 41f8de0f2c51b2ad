#pragma once

#include "engine/time/RoutineId.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

// What a routine waits for. Seconds of 0 or less still cost one pass.
struct Wait
{
    enum class Kind { Pass, EndOfFrame, GameSeconds, RealSeconds, Until, Routine };

    Kind                  kind    = Kind::Pass;
    float                 seconds = 0;
    std::function<bool()> condition;
    RoutineId             routine = RoutineId::None;
};

Wait NextPass();    // a frame, or a step in the fixed segment
Wait EndOfFrame();  // after everything is drawn
Wait Seconds(float gameSeconds);
Wait RealSeconds(float seconds);
Wait For(RoutineId routine);  // until it has ended, also by being stopped

// Until the condition is true; it is asked once a pass, first in the next one. It may refer to the routine's variables.
template <class Condition>
Wait Until(Condition condition)
{
    static_assert(std::is_trivially_copyable_v<Condition>,
                  "GCC 12 destroys such a lambda twice inside a co_await: capture the routine's variable by reference");
    return { .kind = Wait::Kind::Until, .condition = condition };
}

// A function that runs over several frames: it returns Routine and says `co_await Seconds(2);`.
//
//     Routine Bowler::RunIn(float speed)
//     {
//         co_await Seconds(0.5f);
//         ...
//     }
//
// Its parameters must be values: references may be gone when it resumes. For the same reason a lambda that is a routine
// captures nothing. `co_await OtherRoutine()` runs another one to its end inside this one.
//
// A lambda that is written inside a co_await must not capture strings, pointers that own, or anything else with a
// destructor: GCC 12 calls that twice. Give it a name in the line before.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    explicit Routine(Coroutine coroutine)
        : m_Coroutine(coroutine)
    {}
    Routine(Routine&& other) noexcept
        : m_Coroutine(std::exchange(other.m_Coroutine, nullptr))
    {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_Coroutine, other.m_Coroutine);
        return *this;
    }
    ~Routine()
    {
        if (m_Coroutine)
            m_Coroutine.destroy();
    }

    // For the scheduler. Runs to the next wait; false when the routine has ended. Rethrows what left it.
    bool        Resume();
    const Wait& GetWait() const;

private:
    static void Run(Coroutine coroutine);

    Coroutine m_Coroutine;
};

struct Routine::promise_type
{
    Wait               wait;
    Coroutine          inner;  // the routine that this one runs inside itself, if any
    std::exception_ptr error;

    Routine             get_return_object() { return Routine(Coroutine::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void                return_void() {}
    void                unhandled_exception() { error = std::current_exception(); }

    std::suspend_always await_transform(Wait next)
    {
        wait = std::move(next);
        return {};
    }

    // Owns the inner routine for as long as the outer one waits for it.
    struct InnerAwaiter
    {
        Routine       routine;
        promise_type& outer;

        bool await_ready();
        void await_suspend(Coroutine) {}
        void await_resume();
    };
    InnerAwaiter await_transform(Routine routine) { return { std::move(routine), *this }; }
};
