#pragma once

#include "engine/Listeners.h"

#include <cstdint>
#include <string>

namespace TimeWork
{
// A value that refills step by step, even while the game is closed, such as lives or energy.
class TimedProperty
{
public:
    TimedProperty() = default;
    ~TimedProperty();
    TimedProperty(const TimedProperty&)            = delete;  // GlobalTimer stores its address
    TimedProperty& operator=(const TimedProperty&) = delete;

    Listeners<int, const std::string&> ValueChanged;  // the value and the tag; Init calls it too

    std::string _tag = "TAG";

    // A persistent property continues with the value that is saved under the id; `startsFull` is for its first start. Others
    // start empty.
    void Init(const std::string& id, std::int64_t secondsPerUnit, int maxValue, bool isPersistent = true,
              bool startsFull = true);

    // Adds the units that are due. Called by GlobalTimer every second.
    void Update();

    const std::string& GetId() const { return _id; }
    bool               HasError() const;  // the time source has failed: the value doesn't change, and the texts show an error

    int  Currentvalue() const { return mCurrentValue; }
    bool IsRunning() const { return mCurrentValue < _MaxValue; }
    int  DecreaseLevel();
    int  IncreaseLevel(int amount);  // up to the maximum

    std::int64_t GetRemainingTimeInSeconds() const;  // until the next unit; 0 if full
    std::int64_t TimeToMaxInSeconds() const;
    std::string  GetFormattedRemaningTime() const;  // "04:59", with hours and days in front if there are any; empty if full
    std::string  GetCustomFormattedRemaningTime() const;  // "01h 04m 59s"

private:
    void Keep();

    std::string  _id;
    std::int64_t _DurationInSseconds = 1;  // per unit
    int          _MaxValue           = 0;
    bool         mPersistant         = true;
    int          mCurrentValue       = 0;
    std::int64_t mStartTime          = 0;  // of the current unit, in seconds of GlobalTimer
};
}
