/*
 * Describes the settings that fit no other table to the reflection system. The small structs for
 * contracts, duplicate rewards and AI bats come first, and MiscellaneousDataHolder then holds
 * vectors of them.
 */
#include "data/tables/GlobalTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayersContractDataBasedOnRarity)
{
    FIELD(rankedCardType);
    FIELD(itemAttribute);
    FIELD(noOfContractsPerAD);
}

REFLECT(MPDuplicatePlayerRewardsBasedOnRarity)
{
    FIELD(rankedCardType);
    FIELD(itemAttribute);
}

REFLECT(AIBatKitBagItemProbability)
{
    FIELD(KitBagItem);
    FIELD(probability);
}

REFLECT(MiscellaneousDataHolder)
{
    // The holder derives from GlobalData, so the base is named here besides the holder's own
    // fields.
    Base<GlobalData>();
    FIELD(_CooldownTimerShowInterstitialAds);
    FIELD(_NoOfOversToPlayBeforeShowInterstitialAdsToNewUser);
    FIELD(NoOfGamePlaySessionPlayedToShowNoAdsPopup);
    FIELD(matchProgressPercentageForDifficultyChange);
    FIELD(noOfReviesToReduceMatchDifficulty);
    FIELD(defaultAngleDeviation);
    FIELD(batsmanNewShotsAnimIndex);
    FIELD(playersContractsDataBasedOnRarities);
    FIELD(mpDuplicatePlayerRewardsBasedOnRarity);
    FIELD(listOfAIBats);
}

REFLECT(MobileNotificationKeys)
{
    FIELD(isGatcha);
    FIELD(isFreeRewards);
    FIELD(isSuperDiscount);
    FIELD(isNoAds);
}
