#include "core/timers/GlobalTimer.h"

#include "core/logging/VyreLog.h"
#include "core/timers/TimedProperty.h"
#include "core/util/Dates.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"

#include <fmt/chrono.h>

REFLECT(TimeWork::GlobalTimer)
{}

namespace TimeWork
{
void GlobalTimer::OnCreate()
{
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    Application::Get().onFocusChanged.Add(*this, [this](bool hasFocus) {
        if (hasFocus)
            RequestTime();
    });
    RequestTime();
}

void GlobalTimer::SetTimeSource(TimeSource source)
{
    m_Source  = std::move(source);
    mCanStart = false;
    RequestTime();
}

void GlobalTimer::RequestTime()
{
    if (m_Source)
        m_Source(*this);
    else
        OnGetTimeSuccess(Clock::Get().GetUtcTicks());
}

void GlobalTimer::OnGetTimeSuccess(std::int64_t utcTicks)
{
    VyreLog::Log(fmt::format("TIMER OnGetTimeSuccess {:%F %T}", fmt::gmtime(Utility::ConvertDatetimeToTimestamp(utcTicks))));
    mNetworkDateTime = utcTicks;
    m_SetInFrame     = Clock::Get().GetFrameNumber();
    mCanStart        = true;
    m_HasError       = false;
    UpdateProperties();
}

void GlobalTimer::OnGetTimeFailed()
{
    m_HasError = true;
}

std::int64_t GlobalTimer::GetRunningTime() const
{
    return GetCurrentDateTime() / TicksInASecond;
}

std::int64_t GlobalTimer::GetTimestamp() const
{
    return Utility::ConvertDatetimeToTimestamp(GetCurrentDateTime());
}

void GlobalTimer::OnFrame()
{
    // The source's answer already includes what passed before this frame.
    if (Clock::Get().GetFrameNumber() != m_SetInFrame)
        mNetworkDateTime += static_cast<std::int64_t>(Clock::Get().GetPassedSeconds() * TicksInASecond);
    if (GetRunningTime() != m_UpdatedSecond)
        UpdateProperties();
}

void GlobalTimer::UpdateProperties()
{
    m_UpdatedSecond = GetRunningTime();
    // Looks each property up again, because a listener may destroy others.
    for (auto next = mRegisteredProperties.begin(); next != mRegisteredProperties.end();)
    {
        const std::string id = next->first;
        next->second->Update();
        next = mRegisteredProperties.upper_bound(id);
    }
}

void GlobalTimer::RegisterProperty(TimedProperty& property)
{
    if (!mRegisteredProperties.emplace(property.GetId(), &property).second)
        Log::Warning("key already present aProperty._id = " + property.GetId());
}

void GlobalTimer::UnRegisterProperty(const TimedProperty& property)
{
    std::erase_if(mRegisteredProperties, [&property](const auto& entry) { return entry.second == &property; });
}
}
