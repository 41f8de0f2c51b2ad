#pragma once

#include "core/singletons/Manager.h"
#include "data/tables/GlobalTables.h"
#include "engine/Listeners.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct HttpAnswer;

// The server's verdict on this version of the game. Sent by number.
enum class RemotConfigDataDownloadStatus { NONE, ALL_CLEAR, DOWNLOAD_FAIL, FORCE_UPDATE, SERVER_MAINTENANCE };

struct StructForceUpdate
{
    std::vector<std::string> Versions;  // versions that must be updated
};

// Times are Unix seconds.
struct LimitedTimeData
{
    bool         isIgnoreDate       = true;  // uses only the time of day, every day
    std::int64_t startDateTimeStamp = 1702294200;
    std::int64_t endDateTimeStamp   = 1702315800;
};

struct MPOversLimitedTimeData
{
    LimitedTimeData fiveOverLimitedTimeData;
};

// Values that the server can change between two releases, by key. Without a server the last ones stay active, and without those
// the game uses its own.
class RemoteConfigHandler : public Manager<RemoteConfigHandler>
{
    REFLECTED(RemoteConfigHandler);

public:
    static constexpr float UsualUploadInterval = 300;  // seconds

    static inline Listeners<RemotConfigDataDownloadStatus> OnDataDownloadedFromServer;  // called once after each request

    void        FetchData();
    // Whether the last request was answered, possibly in an earlier run. If not, the game doesn't wait for the server.
    static bool GetHasServerAnswered();

    // Empty, or false, if the server hasn't set this key.
    std::string GetStringValue(const std::string& key) const;
    bool        GetBooleanValue(const std::string& key) const;

    bool                   IsMP5OverAVailable() const { return GetBooleanValue("EnableMP5Over"); }
    MPOversLimitedTimeData GetMPOversTimerData() const;
    MobileNotificationKeys GetMobileNotificationKeys() const;

    // Whether this version may be played, by the last configuration, which may be from an earlier run
    RemotConfigDataDownloadStatus JudgeVersion() const;

    bool  isMpForceUpdate             = false;  // the multiplayer card asks for an update
    bool  synceGuestUserData          = false;  // also upload guests' progress to the cloud
    bool  disableMPRankLeaderBoard    = false;
    float timeIntervelBetweenToUpload = UsualUploadInterval;  // seconds

protected:
    void OnCreate() override;

private:
    bool Activate(std::string_view answer);
    void TakeAnswer(const HttpAnswer& answer);
    void UpdateData();

    std::map<std::string, std::string> m_Values;
};
