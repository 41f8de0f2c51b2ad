#pragma once

#include "core/singletons/MonoSingleton.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>

namespace TimeWork
{
class TimedProperty;

// The clock for every TimedProperty, and for what the server opens and closes. A time source sets it at the start, whenever the game
// regains focus, and on request. In between it counts by itself, also while the computer sleeps, so changing the device's clock has
// no effect.
class GlobalTimer : public MonoSingleton<GlobalTimer>
{
    REFLECTED(GlobalTimer);

public:
    // Must call OnGetTimeSuccess or OnGetTimeFailed, immediately or later. Without a source, the device's clock is used.
    using TimeSource = std::function<void(GlobalTimer& timer)>;
    void SetTimeSource(TimeSource source);
    void RequestTime();

    void OnGetTimeSuccess(std::int64_t utcTicks);
    void OnGetTimeFailed();

    bool Ready() const { return mCanStart; }      // false until the source has answered; nothing refills before
    bool HasError() const { return m_HasError; }  // the latest request to the source has failed

    // UTC ticks; from the device's clock until the source has answered
    std::int64_t GetCurrentDateTime() const { return mNetworkDateTime; }
    std::int64_t GetRunningTime() const;  // the same in whole seconds
    std::int64_t GetTimestamp() const;    // the same in seconds since 1970, like the dates that servers send

    // A second property with the same id is ignored.
    void RegisterProperty(TimedProperty& property);
    void UnRegisterProperty(const TimedProperty& property);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void UpdateProperties();

    TimeSource                            m_Source;
    std::map<std::string, TimedProperty*> mRegisteredProperties;  // by id; they remove themselves when destroyed
    std::int64_t                          mNetworkDateTime = 0;
    std::int64_t                          m_SetInFrame     = 0;
    std::int64_t                          m_UpdatedSecond  = 0;
    bool                                  mCanStart        = false;
    bool                                  m_HasError       = false;
};
}
