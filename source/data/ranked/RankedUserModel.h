#pragma once

#include "core/defines/RankedTypes.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// The kinds of teams that a player can form from his cards. Numbers are saved and sent.
enum class RankedTeamType { RankedDefaultTeam, RankedUltimateTeam, RankedPremierLeagueTeam, RankedProTeam };
inline constexpr std::size_t RankedTeamTypes = 4;

// A card that the player owns.
struct RankedPlayerID
{
    int            uid       = 0;
    RankedCardType cardType  = RankedCardType::None;
    int            level     = 1;
    int            contracts = 0;  // matches that the cricketer may still play
    int            count     = 1;  // copies
    int            spent     = 0;  // contracts used in the last match; negative if he rested and gained some

    static int GetMaxContracts(RankedCardType type);
    int        GetMaxContracts() const { return GetMaxContracts(cardType); }
};

// A card that packs leave out until this time, in Unix seconds.
struct RankedAbsence
{
    int          id = 0;  // of the card
    std::int64_t dt = 0;
};

// The rewards of new levels, by their ids.
struct RankedLevelGift
{
    RankedCardType   pack = RankedCardType::None;  // the best pack, which includes the others
    std::vector<int> cards, jerseys, logos, bats;

    bool GetIsEmpty() const { return cards.empty() && jerseys.empty() && logos.empty() && bats.empty(); }
};

// The player's online team. One document, which is also stored in the cloud. It has neither results, which MultiplayerStatsData
// counts, nor places in the leagues, which only the server knows.
struct RankedUserModel
{
    std::string userId;  // the account that created it
    std::string name;
    int         s_logo_id = -1;  // what the player has chosen; -1: nothing
    int         s_jer_id  = -1;
    int         s_bat     = -1;
    int         mp        = 0;  // currencies of the ranked team
    int         mc        = 0;
    double      exp       = 0;  // determines the level
    std::string settledMatch;   // the last online match whose experience is in `exp`

    std::vector<RankedPlayerID> i_players;
    std::vector<RankedPlayerID> unknownPlayers;  // cards that this version of the game lacks
    std::vector<int>            i_logos;
    std::vector<int>            i_jer;
    std::vector<int>            i_bat;
    std::vector<int>            un_lvl;          // levels whose rewards were given
    int                         shownLevel = 0;  // the last level whose reward screen was shown
    RankedLevelGift             levelGift;       // what the team has got since for its levels
    std::vector<int>            newPlayers;      // cards that the player hasn't looked at yet

    std::array<int, RankedTeamTypes> captains{ -1, -1, -1, -1 };  // by RankedTeamType
    std::array<int, RankedTeamTypes> teamExp{};                   // experience of each

    std::vector<RankedAbsence> players_injured;
    std::vector<RankedAbsence> players_hired;

    // For the daily rewards and the wheel, in Unix seconds; 0: never
    int          MPDailyRewardAchivedInDay = 0;
    std::int64_t MPDailyRewardStartDate    = 0;  // in the player's time zone
    std::int64_t next_spin_dt              = 0;
    int          spin_avl                  = 0;  // spins that the player has
    int          prob_spin_mp              = 0;  // which probabilities the wheel uses for single spins, and for packs of ten
    int          prob_spin_pack10          = 0;

    std::array<int, 4> mchPlyd2p{};        // number of matches of two against two, by room
    std::string        roomRewardRequest;  // id of a request for a room's reward; empty if the server has answered

    std::vector<int> takenGoods;  // numbers of RankedGoods that are already included

    int contestId     = 0;  // 1: the player takes part in the contest
    int contestReward = 0;  // the last week for which he took the prize

    std::int64_t grandPrizeTaken = 0;  // end of the last contest whose grand prize he took, in Unix seconds

    int curSeason = 0;
    int DeMerits  = 0;  // out of 100

    // Decisions of the moderators
    bool         ban        = false;
    bool         reported   = false;
    int          flag       = 0;
    std::int64_t BannedTill = 0;  // Unix seconds; 0: forever

    RankedPlayerID*       Find(int uid);
    const RankedPlayerID* Find(int uid) const;
    void                  Add(int uid, RankedCardType type);  // adds a copy if the card is owned already
    void                  AddExperience(RankedTeamType team, int experience);
};

// An eleven in batting order, by card ids.
struct RankedSelectedPlayers
{
    std::vector<int> players;
};
