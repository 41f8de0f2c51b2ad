#pragma once

#include "core/timers/TimerObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Named countdowns that continue while the game is closed: cool-downs, offers, free prizes. They are part of the player's
// profile, which is saved with every registration.
class TimerManager
{
public:
    using TimerList = std::vector<std::shared_ptr<TimerObject>>;
    enum class eUnitType { NONE = 0, SECONDS = 1, MINUTES = 2, HOURS = 3 };

    TimerManager(std::int64_t utcTicks, TimerList& profileTimers, std::function<void()> saveProfile);

    // If a timer with this key is running, only its callback changes, unless `replaces` is true. With a time of 0, the callback
    // is called immediately.
    void RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver, eUnitType unit, float time,
                           bool replaces = false);
    void RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver);
    void RemoveTimerForKey(std::string_view key, bool savesProfile);

    bool         IsKeyExist(std::string_view key) const { return GetTimerObj(key) != nullptr; }
    bool         IsTimerRunning(std::string_view key) const;
    bool         IsTimeOver(std::string_view key) const;  // also false if there is no such timer
    TimerObject* GetTimerObj(std::string_view key) const;
    float        GetTimeRemainingInSeconds(std::string_view key) const;
    float        GetTimeRemainingInMinutes(std::string_view key) const;
    std::string  GetFormatedTime(std::string_view key) const;

    std::int64_t GetCurrentTime() const { return m_CurrentTicks; }

    // Call it once per frame. Finished timers with a callback are removed before the callback is called.
    void Update(double passedSeconds);

private:
    std::int64_t          m_CurrentTicks;  // advanced by Update, so that changing the device's clock has no effect
    TimerList&            m_TimerList;
    std::function<void()> m_SaveProfile;
};
