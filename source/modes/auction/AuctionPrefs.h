#pragma once

#include <string>
#include <vector>

// Money is counted in lakhs.
namespace AuctionManager
{
inline constexpr int MAX_Cash                   = 8000;
inline constexpr int MAX_RTMS_AVAILABE          = 3;
inline constexpr int MAX_RETENTIONS_AVAILABE    = 3;
inline constexpr int MAX_PLAYERS_IN_TEAM        = 25;
inline constexpr int MIN_PLAYER_IN_TEAM         = 18;
inline constexpr int MAX_OVERSEAS_PLAYERS       = 8;
inline constexpr int MAX_ATTRACTIVITY           = 6;  // levels go from 0, the most wanted, to this
inline constexpr int MAX_POOL_WITH_NO_CATEGORES = 0;  // the marquee pool
inline constexpr int MAX_POOL                   = 4;  // from 5 on, the pools of players who weren't sold at first
inline constexpr int CategoryCount              = 5;

// How many of last season's players a team may keep or win back.
inline constexpr int MAX_RTM_AND_RETENTIONS_OVERSEAS_BY_TEAM = 2;
inline constexpr int MAX_RTM_AND_RETENTIONS_CAPPED_BY_TEAM   = 3;
inline constexpr int MAX_RTM_AND_RETENTIONS_UNCAPPED_BY_TEAM = 2;

enum class Player_Category { BATSMAN = 0, ALL_ROUNDER = 1, WICKET_KEEPER = 2, PACE_BOWLER = 3, SPIN_BOWLER = 4 };
enum class SOLD_TYPE { NORMAL = 0, RETAINED = 1, RTM = 2, UNSOLD = 3 };
enum class Auction_State {
    TeamSelection      = 0,
    Retentions         = 1,
    Auction_Intro      = 2,
    Auction_InProgress = 3,
    Auction_Ended      = 4,
    TournamentStarted  = 5,
    TournamentEnded    = 6
};

struct PlayerSoldData
{
    int       playerID = -1;
    int       soldAt   = 0;
    SOLD_TYPE soldType = SOLD_TYPE::NORMAL;
};

// What a team plans to spend on players of one level, of which 0 is the most wanted.
struct Attractivity_Data
{
    int attractivity     = -1;
    int budget_allocated = 0;
    int players_toBuy    = 0;
    int maxPrice         = 0;  // for one of them
};

struct SquadCompositionData
{
    Player_Category category     = Player_Category::BATSMAN;
    int             numOfPlayers = 0;  // that the team still wants
};

struct Auction_TeamData
{
    int                               teamId       = -1;
    int                               moneyInPurse = MAX_Cash;
    std::vector<PlayerSoldData>       playersBaught;
    std::vector<Attractivity_Data>    attractivityData;
    std::vector<SquadCompositionData> squadCompositionData;
    std::vector<int>                  probableEleven;
    int                               moneySpent         = 0;
    int                               batsman            = 0;
    int                               allRounder         = 0;
    int                               wicketKeeper       = 0;
    int                               fastBowlers        = 0;
    int                               spinBowlers        = 0;
    int                               overseasPlayers    = 0;
    int                               totalPlayersBaught = 0;
    int                               canBowl            = 0;
    int                               canKeep            = 0;
    int                               rtmsAvailable      = MAX_RTMS_AVAILABE;  // to win last season's players back
};

struct InjuredPlayer
{
    int playerId       = 0;
    int InjuredMatches = 0;  // that the player still misses; 0: the next match is his first again
    int reason         = 0;  // one of four texts
};
}

// The saved state of the auction and its league.
struct AuctionPrefs
{
    int                                           userTeam = -1;
    std::vector<AuctionManager::Auction_TeamData> teamData;
    int                                           currentPool                = 0;  // from 5 on, pools of unsold players
    AuctionManager::Player_Category               currentPoolType            = AuctionManager::Player_Category::BATSMAN;
    bool                                          isUncappedPool             = false;
    AuctionManager::Auction_State                 gameState                  = AuctionManager::Auction_State::Retentions;
    bool                                          isRetentionAndRtmAvailable = false;
    std::vector<int>                              UnsoldPlayersList;
    std::vector<AuctionManager::InjuredPlayer>    injuredList;
    int                                           matchesPassed = 0;      // of the league, for which injuries have been counted
    int                                           addedMoney    = 0;      // to the purse, and waits for the next auction
    bool                                          isAutoBuy     = false;  // the computer bids for the user too, until the end
};
