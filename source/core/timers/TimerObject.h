#pragma once

#include <cstdint>
#include <functional>
#include <limits>
#include <string>

// One named countdown of the player's profile.
struct TimerObject
{
    std::string  key;
    float        m_timeInSeconds = 0;  // the full length
    bool         isTimerOver     = false;
    std::int64_t startTimeObject = 0;  // UTC, in ticks of 100 nanoseconds since year 1
    std::int64_t endTimeObject   = 0;
    std::int64_t endWhileBehind  = std::numeric_limits<std::int64_t>::max();  // if the clock shows a time long before the start

    // Not saved. If the remaining time were, the cloud would take each start of the game for progress.
    float                 timeRemainingInSeconds = 0;
    std::function<void()> onTimerOver;  // called once; then the timer is removed
    std::function<void()> onTimerCancelled;

    // "01H : 30M : 05S", with days in front from one day on.
    std::string GetFormatedTime() const;

    // Computes the remaining time. Tick also notices the end.
    void AdjustTimeRemaining(std::int64_t utcTicks);
    void Tick(std::int64_t utcTicks);
};
