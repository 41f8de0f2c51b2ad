#include "tools/backend/SampleDemo.h"

#include "core/settings/ServerAddress.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "online/kit/NetworkVerifier.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(SampleDemo)
{
    FIELD(m_InputIpAddress);
    FIELD(m_SliderLatency);
    FIELD(m_SliderInterval);
    FIELD(m_LatencyText);
    FIELD(m_IntervalText);
    FIELD(m_StatusText);
    FIELD(m_NetworkChangeText);
    METHOD(OnClick_NetwortTest_Start);
    METHOD(OnClick_NetwortTest_Stop);
}

using VyreX::InternetCheckManager;

namespace
{
std::string DescribeTimeOfDay()
{
    constexpr std::int64_t SecondsInADay = 86'400;
    const std::int64_t     second        = Clock::Get().GetLocalTicks() / TicksInASecond % SecondsInADay;
    return fmt::format("{:02}:{:02}:{:02}", second / 3600, second / 60 % 60, second % 60);
}
}

void SampleDemo::OnStart()
{
    if (const std::string server = ServerAddress::Load().address; !server.empty())
        m_InputIpAddress.Get()->SetText(server + "/health");
    InternetCheckManager::OnNetworkStateChange.Add(*this, [this](bool isOnline, VyreX::eInternetStatus) {
        Log::Info(" OnNetworkChange ");
        SetWords(m_NetworkChangeText, fmt::format("Change @: {} Status: {}", DescribeTimeOfDay(), isOnline ? "True" : "False"));
    });
    InternetCheckManager::OnLatencyMeasured.Add(*this, [this](float seconds) { m_Seconds = seconds; });
}

void SampleDemo::OnClick_NetwortTest_Start()
{
    constexpr float MillisecondsInASecond = 1000;

    InternetCheckManager& checker = InternetCheckManager::Instance();
    checker.Initialize(m_InputIpAddress.Get()->GetText(), m_SliderLatency.Get()->GetValue() / MillisecondsInASecond,
                       m_SliderInterval.Get()->GetValue());
    checker.StartRecursiveNetworkCheck();
    m_IsTestOn = true;
}

void SampleDemo::OnClick_NetwortTest_Stop()
{
    InternetCheckManager::Instance().StopRecursiveNetworkCheck();
    m_IsTestOn = false;
}

void SampleDemo::OnFrame()
{
    SetWords(m_LatencyText, fmt::format("Latency in ms: {}", m_SliderLatency.Get()->GetValue()));
    SetWords(m_IntervalText, fmt::format("Checking Interval in s: {}", m_SliderInterval.Get()->GetValue()));
    const InternetCheckManager& checker = InternetCheckManager::Instance();
    SetWords(m_StatusText,
             m_IsTestOn
                 ? fmt::format("Network Check Utility Started\nCurrent Latency: {:.3f}\nNetwork: {}   Internet: {}\nStatus: {}",
                               m_Seconds, InternetCheckManager::IsNetworkAvailable() ? "True" : "False",
                               checker.IsOnline() ? "True" : "False", ToText(checker.GetStatus()))
                 : "Network Check Utility Stopped\nCurrent Latency: \nNetwork:    Internet: \nStatus: ");
}
