/*
 * Makes the tiers of ranked play and of the leaderboard readable by name. The member names are
 * also the names in the data, so even a spelling such as ppGainOnDissconnect must change in both
 * places together.
 */
#include "data/tables/TierTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayerTierDatum)
{
    FIELD(tier);
    FIELD(tierString);
    FIELD(minPP);
    FIELD(maxPP);
    FIELD(minRequiredRank);
    FIELD(maxRequiredRank);
    FIELD(minPPGainCap);
    FIELD(maxPPGainCap);
    FIELD(minPPLossCap);
    FIELD(maxPPLossCap);
    FIELD(ppGainWicketMultiplier);
    FIELD(ppLossWicketMultiplier);
    FIELD(ppGainRunMultiplier);
    FIELD(ppLossRunMultiplier);
    FIELD(ppGainedOnTie);
    FIELD(ppGainOnDissconnect);
    FIELD(ppLossOnDissconnect);
}

REFLECT(LeaderBoardTierDatum)
{
    FIELD(leaderBoardTier);
    FIELD(leaderBoardCatagory);
    FIELD(maxRanking);
    FIELD(minRanking);
}
