#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/RankedTypes.h"
#include "core/singletons/GlobalData.h"

#include <vector>

struct PlayersContractDataBasedOnRarity
{
    RankedCardType rankedCardType = RankedCardType::None;
    ItemAttributes itemAttribute;  // the price of a contract
    int            noOfContractsPerAD = 0;
};

struct MPDuplicatePlayerRewardsBasedOnRarity
{
    RankedCardType rankedCardType = RankedCardType::None;
    ItemAttributes itemAttribute;
};

struct AIBatKitBagItemProbability
{
    KitBagItems KitBagItem  = KitBagItems::Bat_1;
    int         probability = 0;  // in percent
};

// Values that don't belong to any other table.
struct MiscellaneousDataHolder : GlobalData
{
    int _CooldownTimerShowInterstitialAds                  = 0;  // seconds
    int _NoOfOversToPlayBeforeShowInterstitialAdsToNewUser = 0;
    int NoOfGamePlaySessionPlayedToShowNoAdsPopup          = 0;

    std::vector<int> matchProgressPercentageForDifficultyChange;  // of the legend's chase
    int              noOfReviesToReduceMatchDifficulty = 0;
    int              defaultAngleDeviation             = 0;  // in degrees, without gloves
    std::vector<int> batsmanNewShotsAnimIndex;

    std::vector<PlayersContractDataBasedOnRarity>      playersContractsDataBasedOnRarities;
    std::vector<MPDuplicatePlayerRewardsBasedOnRarity> mpDuplicatePlayerRewardsBasedOnRarity;  // not used
    std::vector<AIBatKitBagItemProbability>            listOfAIBats;
};

// Which notifications the game schedules on the device.
struct MobileNotificationKeys
{
    bool isGatcha        = false;
    bool isFreeRewards   = false;
    bool isSuperDiscount = false;
    bool isNoAds         = false;
};
