#pragma once

#include "data/tables/PlayerDetails.h"
#include "modes/auction/AuctionPrefs.h"

#include <optional>

// The tables of an auction. The baker makes them from Data/Tournaments/Auction.json and last season's squads.
namespace AuctionManager
{
enum class Batting_Order { OPENERS = 0, TOP_ORDER = 1, MIDDLE_ORDER = 2, LOWER_ORDER = 3, TAIL = 4 };
enum class Player_Type { CAPPED = 0, UNCAPPED = 1 };

struct PlayerInAuction : PlayerDetails
{
    Player_Type     playerType   = Player_Type::CAPPED;
    Player_Category category     = Player_Category::BATSMAN;
    Batting_Order   battingOrder = Batting_Order::OPENERS;
    int             pool         = 0;
    int             attractivity = 0;
    int             basePrice    = 0;
    int             minPrice     = 0;  // the expected price is between this and the next
    int             maxPrice     = 0;
    int             RTM_TeamID   = -1;  // last season's team, which may match the winning bid
    int             fitness      = 0;

    // What has happened to the player; from the saved auction, not from the table
    int       soldAt   = 0;
    int       soldTo   = -1;
    SOLD_TYPE soldType = SOLD_TYPE::NORMAL;

    bool GetIsOverseas() const { return Nationality != Defines::Nationality::India; }
    bool GetIsUncapped() const { return playerType == Player_Type::UNCAPPED; }
    bool GetIsBowler() const { return BowlingAIType != Defines::BowlingAIType::kNone; }
    bool GetIsWaiting() const { return soldTo == -1 && soldType != SOLD_TYPE::UNSOLD; }
};

// Last season's players of one team, the most wanted first.
struct RetentionAndRTMData
{
    int              teamId = -1;
    std::vector<int> playersRetained;
    std::vector<int> playerMayRetain;
    std::vector<int> playersMayGetRtm;
};

// What a team plans to buy.
struct TeamPlan
{
    int                               teamId = -1;
    std::vector<SquadCompositionData> squadComposition;  // a row for each category
    std::vector<Attractivity_Data>    attractivity;      // a row for each level
};
}

struct AuctionTables
{
    std::vector<AuctionManager::PlayerInAuction>     players;
    std::vector<AuctionManager::RetentionAndRTMData> lastSeason;
    std::vector<AuctionManager::TeamPlan>            plans;

    // None, with a message in the log, if a table is missing or damaged.
    [[nodiscard]] static std::optional<AuctionTables> Load();
};
