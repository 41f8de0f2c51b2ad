#include "data/tables/GlobalTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayersContractDataBasedOnRarity)
{
    FIELD(rankedCardType);
    FIELD(itemAttribute);
    FIELD(noOfContractsPerAD);
}

REFLECT(AIBatKitBagItemProbability)
{
    FIELD(KitBagItem);
    FIELD(probability);
}

REFLECT(MiscellaneousDataHolder)
{
    FIELD(_RewardAmountAfterWatchAdLegendary);
    FIELD(_WatchAdLimitInADayLegendary);
    FIELD(_CooldownTimerShowInterstitialAds);
    FIELD(_NoOfOversToPlayBeforeShowInterstitialAdsToNewUser);
    FIELD(NoOfGamePlaySessionPlayedToShowNoAdsPopup);
    FIELD(matchProgressPercentageForDifficultyChange);
    FIELD(noOfReviesToReduceMatchDifficulty);
    FIELD(defaultAngleDeviation);
    FIELD(batsmanNewShotsAnimIndex);
    FIELD(playersContractsDataBasedOnRarities);
    FIELD(listOfAIBats);
}

REFLECT(MobileNotificationKeys)
{
    FIELD(isGatcha);
    FIELD(isFreeRewards);
    FIELD(isSuperDiscount);
    FIELD(isNoAds);
}
