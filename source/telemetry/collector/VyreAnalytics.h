#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "telemetry/AnalyticsRecord.h"
#include "telemetry/collector/Collector.h"
#include "telemetry/collector/OfflinePosts.h"

#include <deque>
#include <map>

// Reports each run to the game's server, and then every event. Posts that can't be sent are kept on the device, and sent at the
// next start. The game never waits for an answer.
class VyreAnalytics : public Manager<VyreAnalytics>
{
    REFLECTED(VyreAnalytics);

public:
    // Whether the server has accepted the session. Not called if there is no server.
    Listeners<bool> OnInitializationComplete;

    void Start(Collector collector, std::string sessionId);  // call it once
    void InitAnalytic(float delayInSeconds);                 // begins another session
    void LogEvent(const AnalyticsRecord& record);
    void CheckForOfflineEntry();

    // At the end of the game: these events, and all that weren't sent yet, are kept for the next start.
    void Close(const std::deque<AnalyticsRecord>& lastEvents);
    // The player doesn't allow it any more.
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
