#pragma once

#include "core/singletons/Manager.h"
#include "data/tables/GlobalTables.h"
#include "engine/Listeners.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

struct HttpAnswer;

// What the game's server says of this version of the game. Sent by number.
enum class RemotConfigDataDownloadStatus { NONE, ALL_CLEAR, DOWNLOAD_FAIL, FORCE_UPDATE, SERVER_MAINTENANCE };

struct StructForceUpdate
{
    std::vector<std::string> Versions;  // those that must be updated
};

// Times are Unix seconds.
struct LimitedTimeData
{
    bool         isIgnoreDate       = true;  // only the time of day counts, every day
    std::int64_t startDateTimeStamp = 1702294200;
    std::int64_t endDateTimeStamp   = 1702315800;

    bool GetIsOpen(std::int64_t now) const;  // both ends included
};

struct MPOversLimitedTimeData
{
    LimitedTimeData fiveOverLimitedTimeData;
};

// What the server changes between two releases, by key. Without it the game goes on with the last values it had, and without
// those with its own.
class RemoteConfigHandler : public Manager<RemoteConfigHandler>
{
    REFLECTED(RemoteConfigHandler);

public:
    static inline Listeners<RemotConfigDataDownloadStatus> OnDataDownloadedFromServer;  // one answer to each fetch

    void        FetchData();
    // At the last fetch, also of an earlier run. Whoever has no server need not wait for one.
    static bool GetHasServerAnswered();

    // Empty, or false, if the server doesn't name the key.
    std::string GetStringValue(const std::string& key) const;
    bool        GetBooleanValue(const std::string& key) const;

    bool                   IsMP5OverAVailable() const { return GetBooleanValue("EnableMP5Over"); }
    MPOversLimitedTimeData GetMPOversTimerData() const;
    MobileNotificationKeys GetMobileNotificationKeys() const;

    // Whether this version may play, by the last configuration, also of an earlier run
    RemotConfigDataDownloadStatus JudgeVersion() const;

    bool  isMpForceUpdate             = false;  // the multiplayer card asks for an update
    bool  synceGuestUserData          = false;  // guests' progress goes to the cloud too
    bool  disableMPRankLeaderBoard    = false;
    float timeIntervelBetweenToUpload = 300;  // seconds

protected:
    void OnCreate() override;

private:
    bool Activate(std::string_view answer);
    void TakeAnswer(const HttpAnswer& answer);
    void UpdateData();

    std::map<std::string, std::string> m_Values;
};
