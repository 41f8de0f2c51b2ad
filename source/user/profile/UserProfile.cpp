/*
 * Holds the rules of the player's profile: which fields are saved, how a loaded profile is
 * corrected, and how items and message states are kept. InitData runs in the constructor, so a new
 * profile has its museum pieces and free items at once, and it has to run again after loading,
 * because the loaded values replace those. Both inventories share the three templates below, which
 * keep one entry for each item and drop it when it is used up. The methods here change only the
 * memory; saving is left to the caller.
 */
#include "user/profile/UserProfile.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"

namespace
{
// InitData fills museumUnlocks up to this size, so a larger number gives existing saves the added
// pieces as locked ones.
constexpr std::size_t MuseumPieces = 38;

// An item without an entry counts as 0, so callers needn't tell "never owned" from "used up".
template <class Item, class Entry>
int GetQuantity(const std::vector<Entry>& inventory, Item item)
{
    const auto found = std::ranges::find(inventory, item, &Entry::itemID);
    return found != inventory.end() ? found->quantity : 0;
}

template <class Item, class Entry>
void AddItem(std::vector<Entry>& inventory, Item item, int quantity)
{
    const auto found = std::ranges::find(inventory, item, &Entry::itemID);
    // Raising the existing entry keeps items unique. The other two templates look only at the
    // first match, so a second entry for the same item would stay hidden from them.
    if (found != inventory.end())
        found->quantity += quantity;
    else
        inventory.push_back({ item, quantity });
}

template <class Item, class Entry>
void ConsumeItem(std::vector<Entry>& inventory, Item item)
{
    const auto found = std::ranges::find(inventory, item, &Entry::itemID);
    // The quantity is lowered inside the condition, and the entry goes when it reaches 0: from 2
    // it becomes 1 and stays, from 1 it is erased. An item that the player doesn't have is
    // ignored, so check the quantity first if something is given in return.
    if (found != inventory.end() && --found->quantity <= 0)
        inventory.erase(found);
}
}

REFLECT_ENUM(userLoginType, None, GPGS, GameCenter, Email, Guest)
REFLECT_ENUM(SpinType, Free, Ads, IAP)
REFLECT_ENUM(MessageStatus, New, Read, Delete)
REFLECT_ENUM(FTUEState, None, Gameplay_BattingBowling, Legend_MainMenu, Legend_Campaign, Legend_MatchSelection, Legend_Complete,
             Tournament_MainMenu, Tournament_Complete, ElvaneGallery_MainMenu, ElvaneGallery_Museum, ElvaneGallery_Complete,
             Multiplayer_MainMenu, Multiplayer_WelcomeScreen, Multiplayer_CreateTeam, Multiplayer_StarterPack,
             Multiplayer_GoToTeamManagement, Multiplayer_TeamRules, Multiplayer_TeamManagement, Multiplayer_1V1,
             Multiplayer_Complete, Ingamebuff_InfoPanel, Ingamebuff_ClickBatBuffSlot, Ingamebuff_EquippedBatBuff,
             Ingamebuff_ClickBallBuffSlot, Ingamebuff_EquippedBallBuff, Ingamebuff_ClickGloveBuffSlot,
             Ingamebuff_EquippedGloveBuff, Ingamebuff_ClickShoeBuffSlot, Ingamebuff_EquippedShoeBuff, Ingamebuff_FTUEComplete,
             FTUE_Complete)

REFLECT(OnlineFigures)
{
    FIELD(match);
    FIELD(hasBattedFirst);
    FIELD(runs);
    FIELD(fours);
    FIELD(sixes);
    FIELD(fifties);
    FIELD(hundreds);
    FIELD(wickets);
    FIELD(longestSix);
}
REFLECT(OnlineStake)
{
    FIELD(match);
    FIELD(account);
    FIELD(tour);
    FIELD(isFriendly);
    FIELD(hasPartners);
    FIELD(team);
    FIELD(overs);
    FIELD(coins);
    FIELD(trophies);
    FIELD(roomType);
    FIELD(mp);
    FIELD(mc);
    FIELD(buffs);
    FIELD(figures);
    FIELD(careerBefore);
}

REFLECT(StadiumUnlockedInfo)
{
    FIELD(isUnlocked);
    FIELD(hideAds);
}

REFLECT(StructKitBagInvetoryData)
{
    FIELD(itemID);
    FIELD(quantity);
}

REFLECT(StructMultiplayerBuffInventoryData)
{
    FIELD(itemID);
    FIELD(quantity);
}

REFLECT(StructNoAdsPopupSaveData)
{
    FIELD(isShownOnFreshLaunch);
    FIELD(currentOngoingSessionNumber);
    FIELD(isDontShowAgainOptionClick);
    FIELD(showPopupOnTimerExpire);
}

REFLECT(TeamTypeSaveData)
{
    FIELD(iUserCurrentIndex);
    FIELD(iUserCurrentTeamTypeIndex);
}

REFLECT(UserMessageStatus)
{
    FIELD(id);
    FIELD(status);
}

// Saves find the fields by name, so their order is free.
REFLECT(UserProfile)
{
    // A new member of UserProfile needs a line here too, or it keeps its default after the next
    // start.
    FIELD(userWallet);
    FIELD(timerList);
    FIELD(freePrizeClaimRewardIndex);
    FIELD(playerLevel);
    FIELD(previousLevel);
    FIELD(lastPlayedLegendaryMatchIDs);
    FIELD(stadiumUnlockedInfoData);
    FIELD(quickMatchTeamTypeSaveData);
    FIELD(superOverTeamTypeSaveData);
    FIELD(userStatsManager);
    FIELD(currentFTUEState);
    FIELD(multiplayerFTUEState);
    FIELD(singleplayerBuffFTUEState);
    FIELD(isRenewContractsFTUECompleted);
    FIELD(isStarterPackReceived);
    FIELD(isGachaFTUECompleted);
    FIELD(isTournamentUnlocked);
    FIELD(isTestMatchUnlocked);
    FIELD(isMultiplayerUnlocked);
    FIELD(isGalleryUnlocked);
    FIELD(noOfOveruserPlayed);
    FIELD(battingCamSelected);
    FIELD(isProCamPurchased);
    FIELD(isAdWatchedOnce);
    FIELD(museumUnlocks);
    FIELD(structKitBagInvetoryDataList);
    FIELD(multiplayerBuffInventoryDataList);
    FIELD(noOfMatchesPlayed);
    FIELD(multiplayerSectionVisitCount);
    FIELD(isNoAdsIAPPurchase);
    FIELD(isTimeBaseNoAdsIAPPurchase);
    FIELD(NoAdsPopupSaveData);
    FIELD(loginType);
    FIELD(GachaIdCreater);
    FIELD(lastUpdatedTrophies);
    FIELD(userMessageStatuses);
    FIELD(discountWheelSpinType);
    FIELD(mPPlayerRank);
    FIELD(mPHighestPlayerRank);
    FIELD(bucketID);
    FIELD(cuurentLeagueScore);
    FIELD(sentLeagueScore);
    FIELD(unansweredLeagueScores);
    FIELD(scoredLeague);
    FIELD(isLeaderboardUnlock);
    FIELD(lastSettledMatchTicks);
    FIELD(onlineStake);
    FIELD(leftStakes);
    FIELD(dailyDealItems);
    FIELD(storeBundleSavaDataItems);
    FIELD(grantedKeys);
    FIELD(openOrder);
    FIELD(extraMPRankedPlayer);
    FIELD(extraMPRankedJerseys);
    FIELD(unlockedTournaments);
    FIELD(dailyReward);
    FIELD(discountOffer);
    FIELD(gachasSaveData);
}

// Running it repeatedly does no harm: each step changes only values that are out of range or
// absent.
void UserProfile::InitData()
{
    // Corrects values that are 0 in older saves, or were changed by hand.
    playerLevel               = std::max(playerLevel, 1);
    previousLevel             = std::max(previousLevel, 1);
    freePrizeClaimRewardIndex = std::max(freePrizeClaimRewardIndex, 0);
    // 0 is no league here, and the rest of the profile marks that with -1.
    bucketID                  = bucketID == 0 ? -1 : bucketID;
    // The list only grows, and the pieces that it has keep their state. A save with 30 entries
    // gets 8 more, all with 1, which means locked. A longer list isn't cut.
    if (museumUnlocks.size() < MuseumPieces)
        museumUnlocks.resize(MuseumPieces, 1);
    // Comes after loading, since it depends on the saved tour state and the saved kit bag.
    CheckAndAddFreeIngameBuff();
}

void UserProfile::CheckAndAddFreeIngameBuff()
{
    // Once the tour has begun, its state is no longer None and the gifts end for good, unless the
    // state is set back.
    if (singleplayerBuffFTUEState != FTUEState::None)
        return;
    // Each item is checked by itself. A player who has used up the bat but still has the ball gets
    // just a new bat at the next InitData, and nobody collects more than one this way.
    for (const KitBagItems item : { KitBagItems::Bat_3, KitBagItems::Ball_3, KitBagItems::Shoes_3, KitBagItems::Gloves_3 })
        if (GetKitbagItemAvailableQuantity(item) == 0)
            AddKitbagItemToInventory(item, 1);
}

int UserProfile::GetKitbagItemAvailableQuantity(KitBagItems item) const
{
    return GetQuantity(structKitBagInvetoryDataList, item);
}

void UserProfile::AddKitbagItemToInventory(KitBagItems item, int quantity)
{
    AddItem(structKitBagInvetoryDataList, item, quantity);
}

void UserProfile::ConsumeKitbagItem(KitBagItems item)
{
    ConsumeItem(structKitBagInvetoryDataList, item);
}

int UserProfile::GetMultiplayerBuffItemAvailableQuantity(MultiplayerBuffItemID item) const
{
    return GetQuantity(multiplayerBuffInventoryDataList, item);
}

void UserProfile::AddMultiplayerBuffItemToInventory(MultiplayerBuffItemID item, int quantity)
{
    AddItem(multiplayerBuffInventoryDataList, item, quantity);
}

void UserProfile::ConsumeMultiplayerBuffItem(MultiplayerBuffItemID item)
{
    ConsumeItem(multiplayerBuffInventoryDataList, item);
}

// A deleted message keeps its entry with the status Delete. If the entry were erased instead,
// GetMessageStatus would report the message as New again.
void UserProfile::UpdateOrSetMessageStatus(const std::string& documentID, MessageStatus status)
{
    const auto found = std::ranges::find(userMessageStatuses, documentID, &UserMessageStatus::id);
    if (found != userMessageStatuses.end())
        found->status = status;
    else
        userMessageStatuses.push_back({ documentID, status });
}

MessageStatus UserProfile::GetMessageStatus(const std::string& documentID) const
{
    const auto found = std::ranges::find(userMessageStatuses, documentID, &UserMessageStatus::id);
    // New messages needn't be registered: one without an entry is unread.
    return found != userMessageStatuses.end() ? found->status : MessageStatus::New;
}

// Keeps the list from growing with messages that are gone. The ids must be those of the complete
// inbox: an empty list erases every status, and a message that is left out by mistake turns New
// again.
void UserProfile::SanitizeMessageStatusData(const std::vector<std::string>& documentIDs)
{
    std::erase_if(userMessageStatuses, [&](const UserMessageStatus& message) {
        return std::ranges::find(documentIDs, message.id) == documentIDs.end();
    });
    LoggerUtil::Log("SanitizeMessageStatusData : after filter " + std::to_string(userMessageStatuses.size()));
}
