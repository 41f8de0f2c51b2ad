#include "online/accounts/PlayerTraces.h"

#include "data/saves/FileOperations.h"
#include "engine/files/Preferences.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/home/WhatsNew.h"
#include "user/profile/ChallengeEnergy.h"

namespace
{
// Preferences that are progress, not settings of the device
constexpr std::string_view PreferencesOfProgress[]{
    // Guides that were read
    "FTUEFirstLevelUp",
    "FTUEFirstMatchLose",
    "FTUEFirstModeUnlock",
    "Auc_Tut_T1",
    "Auc_Tut_T2",
    "Auc_Tut_Hub",
    "Auc_Tut_IGM_1",
    "Auc_Tut_IGM_2",
    "Auc_Tut_IGM_3",
    // What was watched, found and chosen
    "LAST_WATCH_AD_COUNT_LEGEND_MODE",
    "LAST_DATE_AND_TIME_LEGEND_MODE",
    "NewShotDiscoveredData",
    "SelectedGear1",
    "SelectedGear2",
    "SelectedGear3",
    "SelectedGear4",
    "LastPlayedTournamentID",
    "WorldCupTeam",
    "AnnounceSeason",
    "TakenLeagueStatus",
    "MATCHES_PLAYED_COUNT_FOR_SYNC",
};
}

void PlayerTraces::DeleteOfAccount()
{
    Utils::FileOperations::DeleteDataFromBinary("PendingNotifications");
}

void PlayerTraces::DeleteOfProgress()
{
    ChallengeEnergy::Instance().Forget();
    for (const std::string_view key : PreferencesOfProgress)
        Preferences::Get().Delete(key);
    WhatsNew::ForgetSeen();
    AnalyticsEvent::Instance().Forget();
}
