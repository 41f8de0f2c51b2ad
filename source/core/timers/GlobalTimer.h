#pragma once

#include "core/singletons/MonoSingleton.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>

namespace TimeWork
{
class TimedProperty;

// The clock by which every TimedProperty refills. A time source sets it, at the start and whenever the game regains the focus;
// in between it counts by itself, so turning the device's clock gains nothing.
class GlobalTimer : public MonoSingleton<GlobalTimer>
{
    REFLECTED(GlobalTimer);

public:
    // Answers, now or later, with OnGetTimeSuccess or OnGetTimeFailed. Without a source the device's clock is trusted.
    using TimeSource = std::function<void(GlobalTimer& timer)>;
    void SetTimeSource(TimeSource source);

    void OnGetTimeSuccess(std::int64_t utcTicks);
    void OnGetTimeFailed();

    bool Ready() const { return mCanStart; }      // the source has answered; nothing refills before
    bool HasError() const { return m_HasError; }  // its latest answer was a failure

    std::int64_t GetCurrentDateTime() const;  // UTC ticks; the device's guess until it is ready
    std::int64_t GetRunningTime() const;      // the same in whole seconds

    // A second property with the same id is ignored.
    void RegisterProperty(TimedProperty& property);
    void UnRegisterProperty(const TimedProperty& property);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void RequestTime();
    void UpdateProperties();

    TimeSource                            m_Source;
    std::map<std::string, TimedProperty*> mRegisteredProperties;  // by id; each leaves before it is destroyed
    std::int64_t                          mNetworkDateTime = 0;
    double                                m_SetAtSeconds   = 0;  // real time
    std::int64_t                          m_UpdatedSecond  = 0;
    bool                                  mCanStart        = false;
    bool                                  m_HasError       = false;
};
}
