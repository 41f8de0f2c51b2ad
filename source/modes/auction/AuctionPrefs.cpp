/*
 * Describes the saved auction to the reflection system, from a single sale up to the whole
 * AuctionPrefs, with the nested types before those that hold them.
 */
#include "modes/auction/AuctionPrefs.h"

#include "engine/reflection/Reflect.h"

// The names stand in the order of their values, from 0. A new category also needs a higher
// CategoryCount, which limits what AuctionLeague accepts from a document, and an ending in the
// auctioneer's clip names.
REFLECT_ENUM(AuctionManager::Player_Category, BATSMAN, ALL_ROUNDER, WICKET_KEEPER, PACE_BOWLER, SPIN_BOWLER)
REFLECT_ENUM(AuctionManager::SOLD_TYPE, NORMAL, RETAINED, RTM, UNSOLD)
REFLECT_ENUM(AuctionManager::Auction_State, TeamSelection, Retentions, Auction_Intro, Auction_InProgress, Auction_Ended,
             TournamentStarted, TournamentEnded)

REFLECT(AuctionManager::PlayerSoldData)
{
    FIELD(playerID);
    FIELD(soldAt);
    FIELD(soldType);
}

// Serves both the saved teams and the table of team plans, so a change here affects both.
REFLECT(AuctionManager::Attractivity_Data)
{
    FIELD(attractivity);
    FIELD(budget_allocated);
    FIELD(players_toBuy);
    FIELD(maxPrice);
}

REFLECT(AuctionManager::SquadCompositionData)
{
    FIELD(category);
    FIELD(numOfPlayers);
}

REFLECT(AuctionManager::Auction_TeamData)
{
    FIELD(teamId);
    FIELD(moneyInPurse);
    FIELD(playersBaught);
    FIELD(attractivityData);
    FIELD(squadCompositionData);
    FIELD(probableEleven);
    FIELD(moneySpent);
    FIELD(batsman);
    FIELD(allRounder);
    FIELD(wicketKeeper);
    FIELD(fastBowlers);
    FIELD(spinBowlers);
    FIELD(overseasPlayers);
    FIELD(totalPlayersBaught);
    FIELD(canBowl);
    FIELD(canKeep);
    FIELD(rtmsAvailable);
}

REFLECT(AuctionManager::InjuredPlayer)
{
    FIELD(playerId);
    FIELD(InjuredMatches);
    FIELD(reason);
}

REFLECT(AuctionPrefs)
{
    FIELD(userTeam);
    FIELD(teamData);
    FIELD(currentPool);
    FIELD(currentPoolType);
    FIELD(isUncappedPool);
    FIELD(gameState);
    FIELD(isRetentionAndRtmAvailable);
    FIELD(UnsoldPlayersList);
    FIELD(injuredList);
    FIELD(matchesPassed);
    // May be the one field that differs from its default, when AuctionLeague keeps money for the
    // next auction.
    FIELD(addedMoney);
    FIELD(isAutoBuy);
}
