#pragma once

#include "core/defines/KitBagItems.h"
#include "core/defines/MatchDefines.h"
#include "user/profile/UserStatsManager.h"

#include <string>
#include <vector>

// What the player's side has done in an online match
struct OnlineFigures
{
    Defines::MatchType match          = Defines::MatchType::NORMAL;  // NORMAL: it ended before the first ball
    bool               hasBattedFirst = false;
    int                runs = 0, fours = 0, sixes = 0, fifties = 0, hundreds = 0;
    int                wickets    = 0;  // taken
    float              longestSix = 0;
};

// The player's stake in an online match. It is saved together with the wallet, and deleted when the match is settled, so
// closing the game in between can't lose it or settle it twice.
struct OnlineStake
{
    std::string match;    // the server's id; empty: no stake
    std::string account;  // that plays: for any other one the server says that the match never began
    int         tour        = -1;
    bool        isFriendly  = false;  // against a friend
    bool        hasPartners = false;
    int         team        = 0;  // the RankedTeamType that plays
    int         overs       = 2;
    int         coins       = 0;
    int         trophies    = 0;  // lost with the match; returned after a win or a draw
    int         roomType    = 0;  // for two against two
    int         mp = 0, mc = 0;   // the entry fee, which is returned if the match doesn't count

    std::vector<MultiplayerBuffItemID> buffs;  // returned if the match doesn't count

    OnlineFigures figures;
    UserBaseStats careerBefore;  // the online career without this match
};
