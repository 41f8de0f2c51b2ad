#include "online/cloud/ContentChecksum.h"

#include "data/saves/GamePrefsManager.h"
#include "economy/store/StoreBundle.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "user/profile/UserProfile.h"

namespace
{
std::string GetChecksum(std::string_view document)
{
    return ToHex(Crypto::Md5(AsBytes(document)));
}

// Leaves out what the game updates in a profile by itself, as when a league begins or a countdown ends, and when the player only looks
// around. Otherwise a device on which nobody has played would ask whether its progress counts. Nothing is lost: the server knows the
// league, countdowns know their beginning, a purchase also changes the wallet, and the rest is only about notices.
std::string GetProgressChecksum(const std::string& name, const std::string& document)
{
    auto profile =
        name == Type::Of<UserProfile>().GetName() ? GamePrefsManager::DeserializeObject<UserProfile>(document) : std::nullopt;
    if (!profile)
        return "";
    const UserProfile fresh;
    profile->mPPlayerRank        = fresh.mPPlayerRank;
    profile->mPHighestPlayerRank = fresh.mPHighestPlayerRank;
    profile->bucketID            = fresh.bucketID;
    // The points that the server doesn't have yet are progress: another device would send them again.
    profile->cuurentLeagueScore -= profile->sentLeagueScore;
    profile->sentLeagueScore = fresh.sentLeagueScore;
    profile->unansweredLeagueScores.clear();
    profile->scoredLeague        = fresh.scoredLeague;
    profile->lastUpdatedTrophies = fresh.lastUpdatedTrophies;
    profile->NoAdsPopupSaveData  = fresh.NoAdsPopupSaveData;
    profile->isAdWatchedOnce     = fresh.isAdWatchedOnce;
    profile->loginType           = fresh.loginType;
    profile->userMessageStatuses.clear();  // those of old messages are removed
    // The first look at a day's deals draws them.
    profile->dailyDealItems.clear();
    std::erase_if(profile->timerList, [](const auto& timer) { return timer && timer->key == DailyDealsTimerKey; });
    profile->multiplayerSectionVisitCount = fresh.multiplayerSectionVisitCount;
    for (const std::shared_ptr<TimerObject>& timer : profile->timerList)
        if (timer)
            *timer = { .key             = timer->key,
                       .m_timeInSeconds = timer->m_timeInSeconds,
                       .startTimeObject = timer->startTimeObject };
    return GetChecksum(GamePrefsManager::SerializeObject(*profile));
}
}

std::string GetContentChecksum(const std::string& name, const std::string& document)
{
    return GetChecksum(document) + GetProgressChecksum(name, document);
}

bool GetIsSameProgress(const std::string& noted, const std::string& checksum)
{
    // Either part is enough: other versions of the game, whose profiles have other fields, get another checksum of the same
    // progress.
    constexpr std::size_t ChecksumLength = 32;
    const std::string     progress       = checksum.substr(ChecksumLength);
    return noted.starts_with(checksum.substr(0, ChecksumLength)) || (!progress.empty() && noted.ends_with(progress));
}

std::string FindOldContentChecksum(const std::string& document)
{
    const std::string old = GamePrefsManager::Instance().LoadFileOfRefused(document);
    return old.empty() ? "" : GetContentChecksum(document, old);
}
