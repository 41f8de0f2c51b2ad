/*
 * Finds out whether the server can be reached, and how fast it replies. Once
 * StartRecursiveNetworkCheck has been called, OnFrame starts a check whenever the interval has
 * passed: Ask sends a request, and Report records the result and tells the listeners about
 * changes. GetStat combines this state with the device's own network connection, and
 * NetworkVerifier offers the result to the rest of the kit.
 */
#include "online/kit/NetworkVerifier.h"

#include "core/logging/VyreLog.h"
#include "core/settings/ServerAddress.h"
#include "engine/WhileAlive.h"
#include "engine/app/Application.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "online/kit/VyreXManager.h"

REFLECT_ENUM(VyreX::eInternetStatus, NONE, ONLINE, OFFLINE)

REFLECT(VyreX::InternetCheckManager)
{}

namespace VyreX
{
namespace
{
constexpr float SmallestGap = 0.1f;  // seconds between the last reply and the next request
}

void InternetCheckManager::OnCreate()
{
    const VyreXSetting setting = VyreXSetting::Load();
    Initialize(setting.PingIpAddress.empty() ? ServerAddress::Load().address + "/health" : setting.PingIpAddress,
               setting.PingLatency, setting.PingInterval);
}

void InternetCheckManager::Initialize(const std::string& address, float latencyCap, float interval)
{
    m_Address         = address;
    m_DefaultInterval = m_Interval = interval;
    // The interval has to be longer than SmallestGap, as GradeSpeed divides by the cap and needs
    // it above zero.
    m_LatencyCap                   = std::min(latencyCap, interval - SmallestGap);
}

void InternetCheckManager::StartRecursiveNetworkCheck(float customInterval)
{
    if (m_Address.empty())
        return VyreLog::Log("Please Configure Network Data");
    if (customInterval > 0)
    {
        // A custom interval replaces the one from the settings for later starts too. With 5
        // seconds the cap is 4.5; with 0.5 it would be 0.45, and the limit below lowers it to 0.4.
        m_DefaultInterval = customInterval;
        m_LatencyCap      = 0.9f * customInterval;
    }
    m_Interval   = m_DefaultInterval;
    m_LatencyCap = std::min(m_LatencyCap, m_Interval - SmallestGap);
    VyreLog::Log("m_latencyCap:- " + std::to_string(m_LatencyCap));
    m_IsWanted = true;
}

void InternetCheckManager::StopRecursiveNetworkCheck()
{
    // A request that is under way isn't cancelled. Its reply still updates the status, but Report
    // no longer calls the listeners.
    m_IsWanted = false;
}

bool InternetCheckManager::IsNetworkAvailable()
{
    return Network::Get().GetReachability() != Reachability::None;
}

eInternetSpeed InternetCheckManager::GradeSpeed(float seconds, float latencyCap)
{
    // With a cap of 4 seconds, a reply after 1 second is HIGH, after 2 MEDIUM, after 3 LOW, and
    // after 3.8 it gets no grade and counts as slow.
    const float part = seconds / latencyCap;
    return part < 0.3f   ? eInternetSpeed::HIGH
           : part < 0.6f ? eInternetSpeed::MEDIUM
           : part < 0.9f ? eInternetSpeed::LOW
                         : eInternetSpeed::NONE;
}

InternetStatStat InternetCheckManager::GetStat() const
{
    using enum InternetStatStat;
    // The order of the tests matters: a missing connection outweighs all results of the check, and
    // a slow reply counts only once the status is ONLINE.
    if (!IsNetworkAvailable() || (m_IsWanted && m_Status == eInternetStatus::OFFLINE))
        return NOT_AVAILABLE;
    if (m_IsWanted && m_Status == eInternetStatus::NONE)
        return PROCESSING;
    return m_IsWanted && m_IsSlow ? SLOW : AVAILABLE;
}

// While the game is in the background it sends nothing.
void InternetCheckManager::OnFrame()
{
    if (!m_IsWanted || m_IsAsking || Application::Get().GetIsPaused() || Clock::Get().GetRealSeconds() < m_NextAt)
        return;
    // Set even if there is no network, so that this case is reported once per interval and not in
    // every frame.
    m_NextAt = Clock::Get().GetRealSeconds() + m_Interval;
    IsNetworkAvailable() ? Ask() : Report(eInternetStatus::OFFLINE);
}

void InternetCheckManager::Ask()
{
    m_IsAsking           = true;
    const double askedAt = Clock::Get().GetRealSeconds();
    Http::Get().Send({ .address = m_Address, .pinnedKey = ServerAddress::Load().pinnedKey, .totalSeconds = m_LatencyCap },
                     WhileAlive(*this, [this, askedAt](const HttpAnswer& answer) {
                         const double now = Clock::Get().GetRealSeconds();
                         m_IsAsking       = false;
                         // Counts the interval anew from the reply: asked at 10 and answered at
                         // 12, with an interval of 5, the next request is due at 17.
                         m_NextAt         = now + m_Interval;
                         // Only a status of 0 counts as offline. An error status also proves that
                         // a server has answered.
                         if (answer.status == 0)
                             return Report(eInternetStatus::OFFLINE);
                         const auto seconds = static_cast<float>(now - askedAt);
                         OnLatencyMeasured.Call(seconds);
                         const eInternetSpeed speed = GradeSpeed(seconds, m_LatencyCap);
                         m_IsSlow                   = speed == eInternetSpeed::NONE;
                         // A slow reply leaves m_Speed as it was, so HIGH, too slow, HIGH calls
                         // the listeners only for the first.
                         if (!m_IsSlow && std::exchange(m_Speed, speed) != speed)
                             OnNetworkSpeedChange.Call(speed);
                         Report(eInternetStatus::ONLINE);
                     }));
}

// The status is stored before the listeners are called, so they already read the new one. The
// first result, which follows NONE, isn't announced as a change.
void InternetCheckManager::Report(eInternetStatus status)
{
    const eInternetStatus before = std::exchange(m_Status, status);
    if (before != status && before != eInternetStatus::NONE && m_IsWanted)
        OnNetworkStateChange.Call(status == eInternetStatus::ONLINE, status);
}

// Without InternetCheckManager, requests are sent as long as there is a network.
InternetStatStat NetworkVerifier::GetCurrentStat()
{
    return InternetCheckManager::IsIntanceCreated() ? InternetCheckManager::Instance().GetStat() : InternetStatStat::AVAILABLE;
}

// Stricter than the method of the same name in InternetCheckManager: a slow connection, or a first
// reply still awaited, counts as not available.
bool NetworkVerifier::IsInternetAvailable()
{
    return InternetCheckManager::IsNetworkAvailable() && GetCurrentStat() == InternetStatStat::AVAILABLE;
}

void NetworkVerifier::NotifyOnResponse(const Status& status)
{
    if (status.code != ResponseCode::SUCCESS)
        OnAPIFail.Call(status);
}
}
