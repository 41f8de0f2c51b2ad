/*
 * Describes the rows of the auction's three tables to the reflection system, and loads the tables
 * together or not at all.
 */
#include "modes/auction/AuctionTables.h"

#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(AuctionManager::Batting_Order, OPENERS, TOP_ORDER, MIDDLE_ORDER, LOWER_ORDER, TAIL)
REFLECT_ENUM(AuctionManager::Player_Type, CAPPED, UNCAPPED)

REFLECT(AuctionManager::PlayerInAuction)
{
    // The fields of PlayerDetails are part of the row. soldAt, soldTo and soldType aren't listed,
    // since they come from the saved auction.
    Base<PlayerDetails>();
    FIELD(playerType);
    FIELD(category);
    FIELD(battingOrder);
    FIELD(pool);
    FIELD(attractivity);
    FIELD(basePrice);
    FIELD(minPrice);
    FIELD(maxPrice);
    FIELD(RTM_TeamID);
    FIELD(fitness);
}

REFLECT(AuctionManager::RetentionAndRTMData)
{
    FIELD(teamId);
    FIELD(playersRetained);
    FIELD(playerMayRetain);
    FIELD(playersMayGetRtm);
}

REFLECT(AuctionManager::TeamPlan)
{
    FIELD(teamId);
    FIELD(squadComposition);
    FIELD(attractivity);
}

std::optional<AuctionTables> AuctionTables::Load()
{
    AuctionTables tables;
    // Stops at the first table that fails, and what was read until then is dropped with `tables`.
    if (!LoadTable("Data/Tournaments/Auction_List", tables.players) || !LoadTable("Data/Tournaments/RTM", tables.lastSeason) ||
        !LoadTable("Data/Tournaments/AuctionPlans", tables.plans))
        return {};
    return tables;
}
