#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/RankedTypes.h"
#include "core/defines/TournamentType.h"
#include "core/timers/TimerManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/OnlineStake.h"
#include "user/profile/StoreProgress.h"
#include "user/profile/UserStatsManager.h"
#include "user/profile/UserWallet.h"

#include <map>
#include <string>
#include <vector>

enum class userLoginType { None = 0, GPGS = 1, GameCenter = 2, Email = 3, Guest = 4 };
enum class SpinType { Free = 0, Ads = 1, IAP = 2 };
enum class MessageStatus { New = 0, Read = 1, Delete = 2 };

struct StadiumUnlockedInfo
{
    bool isUnlocked = false;
    bool hideAds    = false;
};

struct StructKitBagInvetoryData
{
    KitBagItems itemID   = KitBagItems::None;
    int         quantity = 0;
};

struct StructMultiplayerBuffInventoryData
{
    MultiplayerBuffItemID itemID   = MultiplayerBuffItemID::None;
    int                   quantity = 0;
};

struct StructNoAdsPopupSaveData
{
    bool isShownOnFreshLaunch        = false;
    int  currentOngoingSessionNumber = 0;
    bool isDontShowAgainOptionClick  = false;
    bool showPopupOnTimerExpire      = false;
};

// The team that the player last chose in a mode. The profile has one for each mode that remembers it.
struct TeamTypeSaveData
{
    int               iUserCurrentIndex         = 2;  // among the teams of its type
    Defines::TeamType iUserCurrentTeamTypeIndex = Defines::TeamType::International;
};

struct UserMessageStatus
{
    std::string   id;  // of the message
    MessageStatus status = MessageStatus::New;
};

// The player's progress, except matches and the ranked team, saved as one document. After a change, call
// GameManager::SaveUserProfileData.
struct UserProfile
{
    UserProfile() { InitData(); }

    UserWallet                                      userWallet;
    TimerManager::TimerList                         timerList;
    int                                             freePrizeClaimRewardIndex = 0;
    int                                             playerLevel               = 1;
    int                                             previousLevel             = 1;  // the level whose rewards were given last
    std::map<std::string, int>                      lastPlayedLegendaryMatchIDs;
    std::map<StadiumTags, StadiumUnlockedInfo>      stadiumUnlockedInfoData;
    TeamTypeSaveData                                quickMatchTeamTypeSaveData;
    TeamTypeSaveData                                superOverTeamTypeSaveData;
    UserStatsManager                                userStatsManager;
    FTUEState                                       currentFTUEState              = FTUEState::None;
    FTUEState                                       multiplayerFTUEState          = FTUEState::None;
    FTUEState                                       singleplayerBuffFTUEState     = FTUEState::None;
    bool                                            isRenewContractsFTUECompleted = false;
    bool                                            isStarterPackReceived         = false;
    bool                                            isGachaFTUECompleted          = false;
    bool                                            isTournamentUnlocked          = false;
    bool                                            isTestMatchUnlocked           = false;
    bool                                            isMultiplayerUnlocked         = false;
    bool                                            isGalleryUnlocked             = false;
    int                                             noOfOveruserPlayed            = 0;
    BattingCam                                      battingCamSelected            = BattingCam::Normal;
    bool                                            isProCamPurchased             = false;
    bool                                            isAdWatchedOnce               = false;  // the pro camera for one match
    std::vector<std::uint8_t>                       museumUnlocks;                          // 1: still locked
    std::vector<StructKitBagInvetoryData>           structKitBagInvetoryDataList;
    std::vector<StructMultiplayerBuffInventoryData> multiplayerBuffInventoryDataList;
    int                                             noOfMatchesPlayed            = 0;
    int                                             multiplayerSectionVisitCount = 0;
    bool                                            isNoAdsIAPPurchase           = false;
    bool                                            isTimeBaseNoAdsIAPPurchase   = false;
    StructNoAdsPopupSaveData                        NoAdsPopupSaveData;
    userLoginType                                   loginType           = userLoginType::None;
    int                                             GachaIdCreater      = -2;  // the next number for a pack
    int                                             lastUpdatedTrophies = 0;
    std::vector<UserMessageStatus>                  userMessageStatuses;
    SpinType                                        discountWheelSpinType = SpinType::Free;
    MPPlayerRank                                    mPPlayerRank          = MPPlayerRank::Gully;
    MPPlayerRank                                    mPHighestPlayerRank   = MPPlayerRank::Gully;
    int                                             bucketID              = -1;  // -1: in no league
    int                                             cuurentLeagueScore    = 0;
    int                                             sentLeagueScore       = 0;  // the part that was sent to the server
    std::vector<int>         unansweredLeagueScores;     // what was sent before it, since the server has last answered
    std::int64_t             scoredLeague          = 0;  // when the league of these points began
    bool                     isLeaderboardUnlock   = false;
    std::int64_t             lastSettledMatchTicks = 0;  // when that match began
    OnlineStake              onlineStake;                // of the last match
    std::vector<OnlineStake> leftStakes;                 // for older matches, until the server has decided them

    // Of the store
    std::vector<DailyDealItem>           dailyDealItems;
    std::vector<StoreBundleSavaDataItem> storeBundleSavaDataItems;
    std::vector<std::string>             grantedKeys;  // keys of rewards that are given only once
    StoreOrder                           openOrder;
    std::vector<RankedGoods>             extraMPRankedPlayer;   // everything except jerseys, until the ranked team takes it
    std::vector<int>                     extraMPRankedJerseys;  // ids of JerseyItems
    std::vector<TournamentType>          unlockedTournaments;   // received as rewards or purchases
    DailyRewardProgress                  dailyReward;
    DiscountOffer                        discountOffer;
    GachasSaveData                       gachasSaveData;

    // Corrects and completes the profile after loading.
    void InitData();
    // Gives one of each best item, until the player has begun the tour that explains them.
    void CheckAndAddFreeIngameBuff();

    int  GetKitbagItemAvailableQuantity(KitBagItems item) const;
    void AddKitbagItemToInventory(KitBagItems item, int quantity);
    void ConsumeKitbagItem(KitBagItems item);
    int  GetMultiplayerBuffItemAvailableQuantity(MultiplayerBuffItemID item) const;
    void AddMultiplayerBuffItemToInventory(MultiplayerBuffItemID item, int quantity);
    void ConsumeMultiplayerBuffItem(MultiplayerBuffItemID item);

    void          UpdateOrSetMessageStatus(const std::string& documentID, MessageStatus status);
    MessageStatus GetMessageStatus(const std::string& documentID) const;
    // Removes messages that aren't in the inbox any more.
    void          SanitizeMessageStatusData(const std::vector<std::string>& documentIDs);
};
