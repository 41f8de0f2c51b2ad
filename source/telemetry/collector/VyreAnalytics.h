#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "telemetry/AnalyticsRecord.h"
#include "telemetry/collector/Collector.h"
#include "telemetry/collector/OfflinePosts.h"

#include <deque>
#include <map>

// Tells the game's own server of each run, and then of every event. What finds no server is kept on the device, and sent again at the
// next start. Nobody waits for an answer.
class VyreAnalytics : public Manager<VyreAnalytics>
{
    REFLECTED(VyreAnalytics);

public:
    // Whether the server has taken the session. Silent if there is no server.
    Listeners<bool> OnInitializationComplete;

    void Start(Collector collector, std::string sessionId);  // once
    void InitAnalytic(float delayInSeconds);                 // one more start of a session
    void LogEvent(const AnalyticsRecord& record);
    void CheckForOfflineEntry();

    // The game ends: these events, and those that are not on their way yet, wait for the next start.
    void Close(const std::deque<AnalyticsRecord>& lastEvents);
    // The player has changed his mind.
    void Forget();

    std::size_t GetStoredCount() const { return m_Offline.GetAll().size(); }

protected:
    void OnFrame() override;

private:
    OfflinePost MakeEvent(const AnalyticsRecord& record) const;
    Routine     StartSession(float delayInSeconds);
    Routine     SendOfflinePosts();
    void        Send(const OfflinePost& post, bool isResent);
    void        OnAnswer(const std::string& key, const HttpAnswer& answer);

    struct Flight
    {
        OfflinePost post;
        bool        isResent = false;
        HttpId      request  = HttpId::None;
    };

    Collector                     m_Collector;
    std::string                   m_SessionId;
    OfflinePosts                  m_Offline;
    std::map<std::string, Flight> m_InFlight;
    RoutineId                     m_Resend       = RoutineId::None;
    bool                          m_IsServerAway = false;
    double                        m_NextWriteAt  = 0;  // real seconds
};
