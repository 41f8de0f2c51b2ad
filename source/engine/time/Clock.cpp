/*
 * Turns the real time of frames into fixed steps of game time. BeginFrame adds the frame's length
 * to the real time owed; then BeginStep pays for one step at a time until it returns false, and
 * EndStep closes each. Within a step, the getters for frame time return the step's length. The
 * time of day is separate: it follows the system or, after Simulate, the real time counted in
 * frames, plus an offset.
 */
#include "engine/time/Clock.h"

#include "engine/Log.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace
{
// The most steps in one frame. After that, game time falls behind, because catching up would make the next frame even slower.
constexpr int MostStepsPerFrame = 31;

constexpr std::int64_t TicksBeforeEpoch = 621355968000000000;  // year 1 to 1970

bool GetIsUsable(float value)
{
    // NaN and infinity fail; 0 passes and stops the steps.
    return std::isfinite(value) && value >= 0;
}
}

float Clock::GetFrameSeconds() const
{
    return m_IsInStep ? m_StepSeconds : m_UnscaledFrameSeconds * m_Scale;
}

float Clock::GetUnscaledFrameSeconds() const
{
    return m_IsInStep ? m_StepSeconds : m_UnscaledFrameSeconds;
}

void Clock::SetScale(float scale)
{
    if (!GetIsUsable(scale))
        return Log::Error("The time scale can't be " + std::to_string(scale) + ". It stays " + std::to_string(m_Scale) + ".");
    m_Scale = scale;
}

void Clock::SetStepSeconds(float seconds)
{
    if (!GetIsUsable(seconds))
        return Log::Error("A fixed step can't last " + std::to_string(seconds) + " s. It stays " +
                          std::to_string(m_StepSeconds) + ".");
    // During a step, the new length waits for EndStep, so the step keeps one length throughout.
    m_NextStepSeconds = seconds;
    if (!m_IsInStep)
        m_StepSeconds = seconds;
}

void Clock::BeginFrame(double realSeconds)
{
    ++m_FrameNumber;
    m_RealSeconds += realSeconds;
    m_OwedRealSeconds += realSeconds;
    m_UnscaledFrameSeconds = static_cast<float>(realSeconds);
    m_StepsThisFrame       = 0;

    const double now    = ReadSecondsSinceBoot();
    const double passed = now - std::exchange(m_FrameBeganAt, now);
    m_PassedSeconds     = m_SimulatedStartTicks ? realSeconds : passed;
}

bool Clock::BeginStep()
{
    if (m_Scale == 0 || m_StepSeconds == 0)
    {
        // Drops the time that passes while game time stands still, or a burst of steps would
        // follow.
        m_OwedRealSeconds = 0;
        return false;
    }

    // Rounded to ten nanoseconds, the precision of a float: a frame of two steps must give exactly two, not 1.9999.
    const double realStepSeconds = std::max(std::round(double{ m_StepSeconds } / double{ m_Scale } * 1e8), 1.0) / 1e8;
    if (m_StepsThisFrame == MostStepsPerFrame)
    {
        // Keeps only the part of a step: of 0.25 s owed, steps of 0.02 s leave 0.01 s.
        m_OwedRealSeconds = std::fmod(m_OwedRealSeconds, realStepSeconds);
        return false;
    }
    if (m_OwedRealSeconds < realStepSeconds - 1e-9)
        return false;

    // Real time is paid and game time gained: at a scale of 2, a step of 0.02 s costs 0.01 s.
    m_OwedRealSeconds -= realStepSeconds;
    m_GameSeconds += m_StepSeconds;
    ++m_StepsThisFrame;
    ++m_StepNumber;
    m_IsInStep = true;
    return true;
}

void Clock::EndStep()
{
    m_IsInStep    = false;
    m_StepSeconds = m_NextStepSeconds;
}

void Clock::Simulate()
{
    m_SimulatedStartTicks = ReadSystemTicks();
}

std::int64_t Clock::GetUtcTicks() const
{
    // Start ticks of 0 mean that time isn't simulated.
    const std::int64_t ticks = m_SimulatedStartTicks
                                   ? m_SimulatedStartTicks + static_cast<std::int64_t>(m_RealSeconds * TicksInASecond)
                                   : ReadSystemTicks();
    return ticks + m_UtcOffsetTicks;
}

std::int64_t Clock::GetLocalTicks() const
{
    const std::int64_t utc     = GetUtcTicks();
    const std::time_t  seconds = (utc - TicksBeforeEpoch) / TicksInASecond;
    std::tm            local{};
    localtime_r(&seconds, &local);
    // Only the zone's offset is added, so the fraction of a second that was cut off above stays in
    // the result.
    return utc + local.tm_gmtoff * TicksInASecond;
}

void Clock::SetUtcTicks(std::int64_t ticks)
{
    // GetUtcTicks includes the old offset, so the difference is added: with an offset of 30, going
    // from 80 to 100 makes it 50.
    m_UtcOffsetTicks += ticks - GetUtcTicks();
}

double Clock::ReadSecondsSinceBoot()
{
    std::timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);  // unlike std::chrono::steady_clock, this also runs while the computer sleeps
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

std::int64_t Clock::ReadSystemTicks()
{
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
    return std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count() + TicksBeforeEpoch;
}
