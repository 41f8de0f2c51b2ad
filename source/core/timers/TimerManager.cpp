#include "core/timers/TimerManager.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"

#include <fmt/format.h>

namespace
{
constexpr int SecondsPerMinute = 60;
constexpr int SecondsPerHour   = 60 * SecondsPerMinute;
constexpr int SecondsPerDay    = 24 * SecondsPerHour;

std::int64_t ToTicks(double seconds)
{
    return static_cast<std::int64_t>(seconds * TicksInASecond);
}

float ToSeconds(float time, TimerManager::eUnitType unit)
{
    switch (unit)
    {
    case TimerManager::eUnitType::NONE:
    case TimerManager::eUnitType::SECONDS: return time;
    case TimerManager::eUnitType::MINUTES: return time * SecondsPerMinute;
    case TimerManager::eUnitType::HOURS: return time * SecondsPerHour;
    }
    return 0;
}
}

REFLECT(TimerObject)
{
    FIELD(key);
    FIELD(m_timeInSeconds);
    FIELD(isTimerOver);
    FIELD(startTimeObject);
    FIELD(endTimeObject);
    FIELD(endWhileBehind);
}

std::string TimerObject::GetFormatedTime() const
{
    const int left    = static_cast<int>(timeRemainingInSeconds);
    const int hours   = left % SecondsPerDay / SecondsPerHour;
    const int minutes = left % SecondsPerHour / SecondsPerMinute;
    const int seconds = left % SecondsPerMinute;
    if (left < SecondsPerDay)
        return fmt::format("{:02}H : {:02}M : {:02}S", hours, minutes, seconds);
    return fmt::format("{:02}D : {:02}H : {:02}M : {:02}S", left / SecondsPerDay, hours, minutes, seconds);
}

void TimerObject::AdjustTimeRemaining(std::int64_t utcTicks)
{
    // If the clock was ahead when the timer started, it still never takes longer than its full length. But the clock may also be
    // wrong now, and put right later.
    const std::int64_t latest   = utcTicks + ToTicks(m_timeInSeconds);
    const bool         isBehind = latest < startTimeObject;
    std::int64_t&      end      = isBehind ? endWhileBehind : endTimeObject;
    end                         = std::min(end, latest);
    timeRemainingInSeconds      = std::max(0.0f, static_cast<float>(static_cast<double>(end - utcTicks) / TicksInASecond));
}

void TimerObject::Tick(std::int64_t utcTicks)
{
    if (isTimerOver)
        return;
    // Subtracting the lengths of frames would not do: in a float, they vanish beside the seconds of some days.
    AdjustTimeRemaining(utcTicks);
    isTimerOver = timeRemainingInSeconds <= 0;
}

TimerManager::TimerManager(std::int64_t utcTicks, TimerList& profileTimers, std::function<void()> saveProfile)
    : m_CurrentTicks(utcTicks)
    , m_TimerList(profileTimers)
    , m_SaveProfile(std::move(saveProfile))
{
    std::erase(m_TimerList, nullptr);  // from damaged saves
    for (const std::shared_ptr<TimerObject>& timer : m_TimerList)
        timer->AdjustTimeRemaining(utcTicks);
}

void TimerManager::RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver, eUnitType unit, float time,
                                     bool replaces)
{
    if (unit == eUnitType::SECONDS && time <= 0)
    {
        if (onTimeOver)
            onTimeOver();
        return;
    }

    const float seconds = ToSeconds(time, unit);
    const auto  fresh   = std::make_shared<TimerObject>(TimerObject{
           .key                    = std::string(key),
           .m_timeInSeconds        = seconds,
           .startTimeObject        = m_CurrentTicks,
           .endTimeObject          = m_CurrentTicks + ToTicks(seconds),
           .timeRemainingInSeconds = seconds,
           .onTimerOver            = onTimeOver,
    });

    const auto found = std::ranges::find(m_TimerList, key, &TimerObject::key);
    if (found == m_TimerList.end())
        m_TimerList.push_back(fresh);
    else if (replaces)
        *found = fresh;
    else
        (*found)->onTimerOver = std::move(onTimeOver);
    m_SaveProfile();
}

void TimerManager::RegisterTimeEvent(std::string_view key, std::function<void()> onTimeOver)
{
    if (TimerObject* timer = GetTimerObj(key))
        timer->onTimerOver = std::move(onTimeOver);
}

void TimerManager::RemoveTimerForKey(std::string_view key, bool savesProfile)
{
    const auto found = std::ranges::find(m_TimerList, key, &TimerObject::key);
    if (found != m_TimerList.end())
    {
        const std::shared_ptr<TimerObject> removed = *found;
        m_TimerList.erase(found);
        if (removed->onTimerCancelled)
            removed->onTimerCancelled();
    }
    if (savesProfile)
        m_SaveProfile();
}

bool TimerManager::IsTimeOver(std::string_view key) const
{
    const TimerObject* timer = GetTimerObj(key);
    return timer && timer->isTimerOver;
}

TimerObject* TimerManager::GetTimerObj(std::string_view key) const
{
    const auto found = std::ranges::find(m_TimerList, key, &TimerObject::key);
    return found != m_TimerList.end() ? found->get() : nullptr;
}

bool TimerManager::IsTimerRunning(std::string_view key) const
{
    const TimerObject* timer = GetTimerObj(key);
    return timer && !timer->isTimerOver;
}

float TimerManager::GetTimeRemainingInSeconds(std::string_view key) const
{
    const TimerObject* timer = GetTimerObj(key);
    return timer ? timer->timeRemainingInSeconds : 0;
}

float TimerManager::GetTimeRemainingInMinutes(std::string_view key) const
{
    return GetTimeRemainingInSeconds(key) / SecondsPerMinute;
}

std::string TimerManager::GetFormatedTime(std::string_view key) const
{
    const TimerObject* timer = GetTimerObj(key);
    return timer ? timer->GetFormatedTime() : std::string();
}

void TimerManager::Update(double passedSeconds)
{
    m_CurrentTicks += ToTicks(passedSeconds);

    // A copy, because callbacks register and remove timers.
    const TimerList timers = m_TimerList;
    for (const std::shared_ptr<TimerObject>& timer : timers)
    {
        timer->Tick(m_CurrentTicks);
        if (!timer->isTimerOver || !timer->onTimerOver || std::erase(m_TimerList, timer) == 0)
            continue;
        timer->onTimerOver();
    }
}
