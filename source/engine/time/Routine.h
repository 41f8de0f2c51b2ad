#pragma once

#include "engine/time/RoutineId.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

// What a routine waits for. A time of 0 or less still waits for one pass.
struct Wait
{
    enum class Kind { Pass, EndOfFrame, GameSeconds, RealSeconds, Until, Routine };

    Kind                  kind    = Kind::Pass;
    float                 seconds = 0;
    std::function<bool()> condition;
    RoutineId             routine = RoutineId::None;
};

Wait NextPass();    // the next frame, or the next step in the fixed segment
Wait EndOfFrame();  // after everything is drawn
Wait Seconds(float gameSeconds);
Wait RealSeconds(float seconds);
Wait For(RoutineId routine);  // until it has ended or was stopped

// Waits until the condition is true. It is checked once per pass, starting with the next one, and may refer to the routine's
// variables.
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
// Parameters must be values, because references may be invalid when it resumes. For the same reason, a lambda that is a routine
// must not capture anything. `co_await OtherRoutine()` runs another routine to its end inside this one.
//
// A lambda inside a co_await expression must not capture strings, owning pointers or other objects with destructors, because
// GCC 12 calls these twice. Store the lambda in a variable first.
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

    // For the scheduler: runs until the next wait. False when the routine has ended. Exceptions are passed on.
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

    // Owns the inner routine while the outer one waits for it.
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
