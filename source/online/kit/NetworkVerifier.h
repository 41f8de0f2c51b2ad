#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "online/kit/Response.h"

#include <string>

namespace VyreX
{
enum class eInternetStatus { NONE = 0, ONLINE = 1, OFFLINE = 2 };
enum class eInternetSpeed { NONE = 0, HIGH = 1, MEDIUM = 2, LOW = 3 };

enum class InternetStatStat { AVAILABLE = 0, PROCESSING = 1, NOT_AVAILABLE = 2, SLOW = 3, NONE = 4 };

// Checks regularly whether a server answers. It sends a small request instead of a ping, which needs special rights on some
// systems.
class InternetCheckManager : public Manager<InternetCheckManager>
{
    REFLECTED(InternetCheckManager);

public:
    static inline Listeners<bool, eInternetStatus> OnNetworkStateChange;  // whether it is online now
    static inline Listeners<eInternetSpeed>        OnNetworkSpeedChange;
    static inline Listeners<float>                 OnLatencyMeasured;  // seconds

    // A reply that takes longer than the cap counts as missing. The cap stays below the interval.
    void Initialize(const std::string& address, float latencyCap, float interval);
    void StartRecursiveNetworkCheck(float customInterval = 0);
    void StopRecursiveNetworkCheck();

    static bool     IsNetworkAvailable();  // whether this device has a network connection
    eInternetStatus GetStatus() const { return m_Status; }
    bool            IsOnline() const { return IsNetworkAvailable() && m_Status == eInternetStatus::ONLINE; }
    bool            IsInternetAvailable() const { return m_IsWanted ? IsOnline() : IsNetworkAvailable(); }

    // Until the check is started, a network connection is enough for "available". Afterwards the first reply is awaited, and a
    // late one counts as slow.
    InternetStatStat GetStat() const;

    static eInternetSpeed GradeSpeed(float seconds, float latencyCap);  // none if it is too slow for a grade

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Ask();
    void Report(eInternetStatus status);

    std::string     m_Address;
    float           m_LatencyCap = 0, m_DefaultInterval = 0, m_Interval = 0;
    bool            m_IsWanted = false, m_IsAsking = false;
    double          m_NextAt = 0;
    eInternetStatus m_Status = eInternetStatus::NONE;
    eInternetSpeed  m_Speed  = eInternetSpeed::NONE;
    bool            m_IsSlow = false;
};

// Tells the rest of the kit whether the server can be reached.
namespace NetworkVerifier
{
inline Listeners<const Status&> OnAPIFail;

InternetStatStat GetCurrentStat();
bool             IsInternetAvailable();
void             NotifyOnResponse(const Status& status);  // call it for every reply
}
}
