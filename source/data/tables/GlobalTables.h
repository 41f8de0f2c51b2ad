#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/RankedTypes.h"
#include "core/singletons/GlobalData.h"

#include <vector>

struct PlayersContractDataBasedOnRarity
{
    RankedCardType rankedCardType = RankedCardType::None;
    ItemAttributes itemAttribute;  // what a contract costs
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
    int         probability = 0;  // percent
};

// Numbers that belong to no other table.
struct MiscellaneousDataHolder : GlobalData
{
    int _CooldownTimerShowInterstitialAds                  = 0;  // seconds
    int _NoOfOversToPlayBeforeShowInterstitialAdsToNewUser = 0;
    int NoOfGamePlaySessionPlayedToShowNoAdsPopup          = 0;

    std::vector<int> matchProgressPercentageForDifficultyChange;  // of the legend's chase
    int              noOfReviesToReduceMatchDifficulty = 0;
    int              defaultAngleDeviation             = 0;  // degrees, without gloves
    std::vector<int> batsmanNewShotsAnimIndex;

    std::vector<PlayersContractDataBasedOnRarity>      playersContractsDataBasedOnRarities;
    std::vector<MPDuplicatePlayerRewardsBasedOnRarity> mpDuplicatePlayerRewardsBasedOnRarity;  // read by nothing
    std::vector<AIBatKitBagItemProbability>            listOfAIBats;
};

// Which notices the game leaves with the device.
struct MobileNotificationKeys
{
    bool isGatcha        = false;
    bool isFreeRewards   = false;
    bool isSuperDiscount = false;
    bool isNoAds         = false;
};
