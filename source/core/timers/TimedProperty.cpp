#include "core/timers/TimedProperty.h"

#include "core/logging/VyreLog.h"
#include "core/timers/GlobalTimer.h"
#include "engine/Words.h"
#include "engine/files/Preferences.h"

#include <fmt/format.h>

namespace
{
std::int64_t GetNow()
{
    return TimeWork::GlobalTimer::Instance().GetRunningTime();
}

// Stored as text, because preferences have no 64-bit numbers.
std::int64_t ReadKept(const std::string& key, std::int64_t byDefault)
{
    return ReadNumber<std::int64_t>(Preferences::Get().GetText(key)).value_or(byDefault);
}

// Minutes and seconds, after the days and hours if there are any.
std::string FormatCountdown(std::int64_t seconds, bool hasUnits)
{
    constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    if (TimeWork::GlobalTimer::Instance().HasError())
        return "<color=red>error</color>";
    if (seconds <= 0)
        return {};

    std::string text;
    if (seconds >= Day)
        text += fmt::format("{:02}{}", seconds / Day, hasUnits ? "d " : ":");
    if (seconds >= Hour)
        text += fmt::format("{:02}{}", seconds % Day / Hour, hasUnits ? "h " : ":");
    return text +
           fmt::format("{:02}{}{:02}{}", seconds % Hour / Minute, hasUnits ? "m " : ":", seconds % Minute, hasUnits ? "s" : "");
}
}

TimeWork::TimedProperty::~TimedProperty()
{
    if (GlobalTimer::IsIntanceCreated())
        GlobalTimer::Instance().UnRegisterProperty(*this);
}

void TimeWork::TimedProperty::Init(const std::string& id, std::int64_t secondsPerUnit, int maxValue, bool isPersistent,
                                   bool startsFull)
{
    VyreLog::Log("Init Timer " + id);
    GlobalTimer::Instance().UnRegisterProperty(*this);
    _id                 = id;
    _DurationInSseconds = std::max<std::int64_t>(secondsPerUnit, 1);
    _MaxValue           = maxValue;
    mPersistant         = isPersistent;
    mCurrentValue       = 0;
    mStartTime          = GetNow();
    if (isPersistent)
    {
        mCurrentValue =
            static_cast<int>(std::clamp<std::int64_t>(ReadKept(id + "VAL", startsFull ? maxValue : 0), 0, maxValue));
        mStartTime = ReadKept(id + "TIME", mStartTime);
    }
    Keep();
    GlobalTimer::Instance().RegisterProperty(*this);
    Update();
}

bool TimeWork::TimedProperty::HasError() const
{
    return GlobalTimer::Instance().HasError();
}

void TimeWork::TimedProperty::Update()
{
    if (!GlobalTimer::Instance().Ready() || HasError())
        return;

    // If the clock was set back, the current unit starts again. Otherwise it would last longer by that time.
    mStartTime               = std::min(mStartTime, GetNow());
    const std::int64_t units = (GetNow() - mStartTime) / _DurationInSseconds;
    if (mCurrentValue >= _MaxValue || units < 1)
        return;
    mStartTime += units * _DurationInSseconds;
    IncreaseLevel(static_cast<int>(std::min<std::int64_t>(units, _MaxValue)));
}

int TimeWork::TimedProperty::DecreaseLevel()
{
    if (mCurrentValue <= 0)
        return 0;
    if (mCurrentValue-- == _MaxValue)
        mStartTime = GetNow();
    Keep();
    return mCurrentValue;
}

int TimeWork::TimedProperty::IncreaseLevel(int amount)
{
    VyreLog::Log("val = " + std::to_string(amount));
    mCurrentValue = std::min(mCurrentValue + amount, _MaxValue);
    Keep();
    return mCurrentValue;
}

void TimeWork::TimedProperty::Keep()
{
    if (mPersistant)
    {
        // A full one isn't waiting for its next unit.
        IsRunning() ? Preferences::Get().SetText(_id + "TIME", std::to_string(mStartTime))
                    : Preferences::Get().Delete(_id + "TIME");
        Preferences::Get().SetText(_id + "VAL", std::to_string(mCurrentValue));
    }
    ValueChanged.Call(mCurrentValue, _tag);
}

std::int64_t TimeWork::TimedProperty::GetRemainingTimeInSeconds() const
{
    return mCurrentValue >= _MaxValue ? 0 : std::max<std::int64_t>(mStartTime + _DurationInSseconds - GetNow(), 0);
}

std::int64_t TimeWork::TimedProperty::TimeToMaxInSeconds() const
{
    return mCurrentValue >= _MaxValue ? 0 : GetRemainingTimeInSeconds() + _DurationInSseconds * (_MaxValue - mCurrentValue - 1);
}

std::string TimeWork::TimedProperty::GetFormattedRemaningTime() const
{
    return FormatCountdown(GetRemainingTimeInSeconds(), false);
}

std::string TimeWork::TimedProperty::GetCustomFormattedRemaningTime() const
{
    return FormatCountdown(GetRemainingTimeInSeconds(), true);
}
