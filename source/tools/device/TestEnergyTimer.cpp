#include "tools/device/TestEnergyTimer.h"

#include "core/timers/GlobalTimer.h"
#include "core/util/Dates.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

#include <fmt/chrono.h>

REFLECT(TestEnergyTimer)
{
    FIELD(m_TextValue);
    FIELD(m_TextTimer);
    FIELD(m_TimeText);
    METHOD(ConsumeEnergy);
}

namespace
{
constexpr int SecondsPerUnit = 60;  // so short that one can watch it refill
constexpr int MaxValue       = 5;
}

void TestEnergyTimer::OnStart()
{
    m_EnergyValue.ValueChanged.Add(*this,
                                   [this](int value, const std::string&) { SetWords(m_TextValue, std::to_string(value)); });
    m_EnergyValue.Init("11111", SecondsPerUnit, MaxValue);
}

void TestEnergyTimer::OnFrame()
{
    const TimeWork::GlobalTimer& clock = TimeWork::GlobalTimer::Instance();
    if (!clock.Ready())
        return;
    if (!std::exchange(m_HasTime, true))
        Log::Info(fmt::format("Time received: {}", clock.GetCurrentDateTime()));
    SetWords(m_TimeText,
             fmt::format("{:%F %T} UTC", fmt::gmtime(Utility::ConvertDatetimeToTimestamp(clock.GetCurrentDateTime()))));
    SetWords(m_TextTimer, m_EnergyValue.GetFormattedRemaningTime());
}

void TestEnergyTimer::ConsumeEnergy()
{
    m_EnergyValue.DecreaseLevel();
}
