/*
 * Works out which grounds can be offered and on what terms, by joining the stadium table with what
 * the player's profile records. KeepFreeGrounds writes unlock records into the profile, and
 * GetGroundOffers later reads them before it looks at the table's conditions. The two listing
 * functions give pointers into the loaded tables, one list for offline play and one for online.
 * The download check is separate from the lock: an open ground may still have to be fetched.
 */
#include "setup/options/Grounds.h"

#include "core/settings/StoredDates.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "engine/device/Machine.h"
#include "engine/time/Clock.h"
#include "engine/ui/text/Utf8.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/downloads/DLCFileManager.h"
#include "user/downloads/DLCPopView.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

std::vector<StadiumTags> ListGroundTags()
{
    std::vector<StadiumTags> grounds;
    for (const auto& [stadium, ground] : GameDataReader::Instance().m_StadiumInfoDataDict)
        grounds.push_back(stadium);
    return grounds;
}

// Gives a view of the ground's own text, not a copy; a stadium that isn't found gives an empty
// view.
std::string_view GetGroundCity(StadiumTags stadium)
{
    const StadiumData* ground = GameManager::Instance()->GetStadimData(stadium);
    return ground ? std::string_view(ground->city) : "";
}

void KeepFreeGrounds(UserProfile& profile)
{
    const std::size_t before = profile.stadiumUnlockedInfoData.size();
    // try_emplace leaves an existing record alone, so a ground noted as unlocked stays so even if
    // its unlockCondition is filled later. Grounds with conditions get a record too, as locked.
    for (const auto& [stadium, ground] : GameDataReader::Instance().m_StadiumInfoDataDict)
        profile.stadiumUnlockedInfoData.try_emplace(stadium,
                                                    StadiumUnlockedInfo{ .isUnlocked = ground->unlockCondition.empty() });
    // The map only grows here, so a larger size means new records; otherwise nothing is saved.
    if (profile.stadiumUnlockedInfoData.size() > before)
        GameManager::Instance()->SaveUserProfileData();
}

GroundOffers GetGroundOffers(const StadiumData& ground, const UserProfile& profile)
{
    GroundOffers offers;
    const auto   owned = profile.stadiumUnlockedInfoData.find(ground.stadiumName);
    // An unlocked record wins over the table: the offers stay empty, which GetIsOpen reads as
    // open.
    if (owned != profile.stadiumUnlockedInfoData.end() && owned->second.isUnlocked)
        return offers;
    // A ground paid for still gets its offers filled in below; isPaid alone makes GetIsOpen true.
    offers.isPaid = owned != profile.stadiumUnlockedInfoData.end() && owned->second.hideAds;

    for (const ItemAttributes& condition : ground.unlockCondition)
    {
        // Only store products are split by this; a wallet condition counts as rent whatever its
        // subType_1. If two conditions fall into the same slot, the later one stays.
        const bool isRental = Utf8::ToUpper(condition.subType_1) == "RENT";
        if (condition.type == ItemType::Ads)
            offers.hasVideo = true;
        else if (condition.type == ItemType::Wallet)
            offers.rent = condition;
        else if (condition.type == ItemType::IAP)
            (isRental ? offers.rentForMoney : offers.buyForMoney) = condition;
    }
    return offers;
}

std::vector<const StadiumData*> ListGroundsByLoginDay(std::int64_t nowUtcTicks)
{
    constexpr std::int64_t Day = 24 * 3600 * TicksInASecond;

    // Without a stored first launch the age is 0. An age of exactly 24 hours still gives group 0,
    // 25 to 72 hours give 1, and longer gives 2.
    const std::int64_t age    = nowUtcTicks - LoadDate(FirstLaunchDateKey).value_or(nowUtcTicks);
    GameDataReader&    tables = GameDataReader::Instance();
    tables.SortStadiumsBasedonDayProbability(age <= Day ? 0 : age <= 3 * Day ? 1 : 2);

    // Must follow the sort, which prepares this list. The filter works on a copy, so the table
    // keeps its full list.
    std::vector<const StadiumData*> grounds = tables.m_SortedStadiumDataBasedOnDay;
    std::erase_if(grounds, [](const StadiumData* ground) { return !ground->enableForAndroid; });
    return grounds;
}

std::vector<const StadiumData*> ListOnlineGrounds()
{
    const GameManager&              game = *GameManager::Instance();
    std::vector<const StadiumData*> grounds;
    for (const auto& [stadium, ground] : GameDataReader::Instance().m_StadiumInfoDataDict)
        if (game.isStadiumAvailML(stadium) && !game.isStadiumDlcBased(stadium))
            grounds.push_back(ground);
    return grounds;
}

// Returns at once after opening the download popup, without waiting for it, so the caller has to
// stop and ask again later.
bool CheckGroundIsDownloaded(StadiumTags stadium)
{
    if (!GameManager::Instance()->isStadiumDlcBased(stadium) || DLCFileManager::Instance().IsStadiumDownloaded(stadium))
        return true;
    Machine::Get().ShowToast("PLEASE DOWNLOAD THE SELECTED STADIUM.");
    using Orvel::UI::DLCPopView;
    ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Match, { stadium });
    return false;
}
