#include "core/timers/TimedProperty.h"

#include "engine/files/Preferences.h"
#include "engine/time/Clock.h"

#include <charconv>
#include <fmt/format.h>

namespace
{
constexpr std::int64_t WholeTicksPerSecond = 10'000'000;

std::int64_t GetNow()
{
    return Clock::Get().GetUtcTicks() / WholeTicksPerSecond;
}

// Kept as text: preferences have no whole numbers of this size.
std::int64_t ReadKept(const std::string& key, std::int64_t byDefault)
{
    const std::string text  = Preferences::Get().GetText(key);
    std::int64_t      value = byDefault;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}
}

void TimeWork::TimedProperty::Init(const std::string& id, std::int64_t secondsPerUnit, int maxValue, bool startsFull)
{
    _id                 = id;
    _DurationInSseconds = std::max<std::int64_t>(secondsPerUnit, 1);
    _MaxValue           = maxValue;
    mCurrentValue = static_cast<int>(std::clamp<std::int64_t>(ReadKept(id + "VAL", startsFull ? maxValue : 0), 0, maxValue));
    mStartTime    = ReadKept(id + "TIME", GetNow());
    Update();
}

void TimeWork::TimedProperty::Update()
{
    // Somebody has set the clock back: the unit begins anew, or it would take as long as that.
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
    mCurrentValue = std::min(mCurrentValue + amount, _MaxValue);
    Keep();
    return mCurrentValue;
}

void TimeWork::TimedProperty::Keep()
{
    Preferences::Get().SetText(_id + "TIME", std::to_string(mStartTime));
    Preferences::Get().SetText(_id + "VAL", std::to_string(mCurrentValue));
    ValueChanged.Call(mCurrentValue);
}

void TimeWork::TimedProperty::ClearTimerIds() const
{
    Preferences::Get().Delete(_id + "TIME");
    Preferences::Get().Delete(_id + "VAL");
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
    constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    const std::int64_t     left = GetRemainingTimeInSeconds();
    if (left <= 0)
        return {};
    std::string text = fmt::format("{:02}:{:02}", left % Hour / Minute, left % Minute);
    if (left >= Hour)
        text = fmt::format("{:02}:{}", left % Day / Hour, text);
    if (left >= Day)
        text = fmt::format("{:02}:{}", left / Day, text);
    return text;
}
