#pragma once

#include "core/timers/TimerObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Named countdowns that go on while the game is closed: cool-downs, offers, free prizes. They live in the player's
// profile, which is saved with every registration.
class TimerManager
{
public:
    using TimerList = std::vector<std::shared_ptr<TimerObject>>;
    enum class eUnitType { NONE = 0, SECONDS = 1, MINUTES = 2, HOURS = 3 };

    TimerManager(std::int64_t utcTicks, TimerList& profileTimers, std::function<void()> saveProfile);

    // A running timer of that key goes on and only takes the new callback, unless the new one replaces it.
    // No time at all: the callback comes at once.
    void RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver, eUnitType unit, float time,
                           bool replaces = false);
    void RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver);
    void RemoveTimerForKey(std::string_view key, bool savesProfile);

    bool         IsKeyExist(std::string_view key) const { return GetTimerObj(key) != nullptr; }
    bool         IsTimerRunning(std::string_view key) const;
    bool         IsTimeOver(std::string_view key) const;  // also false if there is none
    TimerObject* GetTimerObj(std::string_view key) const;
    float        GetTimeRemainingInSeconds(std::string_view key) const;
    float        GetTimeRemainingInMinutes(std::string_view key) const;
    std::string  GetFormatedTime(std::string_view key) const;

    std::int64_t GetCurrentTime() const { return m_CurrentTicks; }

    // Once a frame. Timers that are over and have a callback leave the list before it is called.
    void Update(double passedSeconds);

private:
    std::int64_t          m_CurrentTicks;  // advances with Update, so setting the device's clock wins nothing
    TimerList&            m_TimerList;
    std::function<void()> m_SaveProfile;
};
