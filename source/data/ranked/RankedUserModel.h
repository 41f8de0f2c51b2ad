#pragma once

#include "core/defines/RankedTypes.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// The kinds of eleven that one collection of cards can field. Their numbers are saved and sent.
enum class RankedTeamType { RankedDefaultTeam, RankedUltimateTeam, RankedPremierLeagueTeam, RankedProTeam };
inline constexpr std::size_t RankedTeamTypes = 4;

// A card that the player owns.
struct RankedPlayerID
{
    int            uid       = 0;
    RankedCardType cardType  = RankedCardType::None;
    int            level     = 1;
    int            contracts = 0;  // matches that he may still play
    int            count     = 1;  // copies
    int            spent     = 0;  // contracts for the last match; below 0: it brought some, because he rested

    static int GetMaxContracts(RankedCardType type);
    int        GetMaxContracts() const { return GetMaxContracts(cardType); }
};

// Somebody who can't be had until then, in Unix seconds: packs leave him out.
struct RankedAbsence
{
    int          id = 0;  // of the card
    std::int64_t dt = 0;
};

// The player's team for online play: one document, which the cloud keeps too.
struct RankedUserModel
{
    std::string userId;  // the account that made it
    std::string name;
    int         s_logo_id = -1;  // chosen ones; -1: none
    int         s_jer_id  = -1;
    int         s_bat     = -1;
    int         mp        = 0;  // money of the ranked team
    int         mc        = 0;
    double      exp       = 0;  // decides the level
    std::string settledMatch;   // the last online match whose experience is in `exp`

    std::vector<RankedPlayerID> i_players;
    std::vector<int>            i_logos;
    std::vector<int>            i_jer;
    std::vector<int>            i_bat;
    std::vector<int>            un_lvl;          // levels whose rewards were given
    int                         shownLevel = 0;  // the last one that the player was congratulated on
    std::vector<int>            newPlayers;      // cards that he hasn't seen among the others yet

    std::array<int, RankedTeamTypes> captains{ -1, -1, -1, -1 };  // by RankedTeamType
    std::array<int, RankedTeamTypes> teamExp{};                   // experience of each

    std::vector<RankedAbsence> players_injured;
    std::vector<RankedAbsence> players_hired;

    // Of the calendar and the wheel; Unix seconds, 0: never yet
    int          MPDailyRewardAchivedInDay = 0;
    std::int64_t MPDailyRewardStartDate    = 0;
    std::int64_t next_spin_dt              = 0;
    int          spin_avl                  = 0;  // spins that are held
    int          prob_spin_mp              = 0;  // tiers of the wheel's odds, for single spins and for packs of ten
    int          prob_spin_pack10          = 0;

    std::array<int, 4> mchPlyd2p{};        // matches of two against two, by their room
    std::string        roomRewardRequest;  // for a reward there; not empty: the server hasn't answered yet

    std::vector<int> takenGoods;  // numbers of RankedGoods that are in here already

    int contestId     = 0;  // 1: the player has entered the contest
    int contestReward = 0;  // the last week whose prize was taken

    std::int64_t grandPrizeTaken = 0;  // the end of the last contest whose grand prize was taken, in Unix seconds

    int curSeason = 0;
    int DeMerits  = 0;  // of 100 merits

    // What the moderators have decided
    bool         ban        = false;
    bool         reported   = false;
    int          flag       = 0;
    std::int64_t BannedTill = 0;  // Unix seconds; 0: for good

    RankedPlayerID*       Find(int uid);
    const RankedPlayerID* Find(int uid) const;
    void                  Add(int uid, RankedCardType type);  // another copy, if it is owned already
    void                  AddExperience(RankedTeamType team, int experience);
};

// An eleven in batting order, by the cards' ids.
struct RankedSelectedPlayers
{
    std::vector<int> players;
};
