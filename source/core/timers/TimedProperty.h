#pragma once

#include "engine/Listeners.h"

#include <cstdint>
#include <string>

namespace TimeWork
{
// A value that refills by itself, one unit after the other, also while the game is closed: lives, or energy.
class TimedProperty
{
public:
    TimedProperty() = default;
    ~TimedProperty();
    TimedProperty(const TimedProperty&)            = delete;  // the GlobalTimer knows it by its address
    TimedProperty& operator=(const TimedProperty&) = delete;

    Listeners<int, const std::string&> ValueChanged;  // the value and the tag; Init calls it too

    std::string _tag = "TAG";

    // A persistent one goes on with what the device remembers under the id. Any other starts empty.
    void Init(const std::string& id, std::int64_t secondsPerUnit, int maxValue, bool isPersistent = true,
              bool startsFull = true);

    // Adds the units that are due. The GlobalTimer calls it every second.
    void Update();

    const std::string& GetId() const { return _id; }
    bool               HasError() const;  // the time source has failed: the value stays, and the texts say so

    int  Currentvalue() const { return mCurrentValue; }
    bool IsRunning() const { return mCurrentValue < _MaxValue; }
    int  DecreaseLevel();
    int  IncreaseLevel(int amount);  // no further than its maximum

    std::int64_t GetRemainingTimeInSeconds() const;  // to the next unit; 0 if it is full
    std::int64_t TimeToMaxInSeconds() const;
    std::string  GetFormattedRemaningTime() const;  // "04:59", with hours and days in front if there are any; empty if full
    std::string  GetCustomFormattedRemaningTime() const;  // "01h 04m 59s"

private:
    void Keep();

    std::string  _id;
    std::int64_t _DurationInSseconds = 1;  // a unit's
    int          _MaxValue           = 0;
    bool         mPersistant         = true;
    int          mCurrentValue       = 0;
    std::int64_t mStartTime          = 0;  // of the unit that is on its way, in seconds of the clock
};
}
