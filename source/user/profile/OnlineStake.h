#pragma once

#include <string>

// The player's stake in an online match. It is saved together with the wallet, and deleted when the match is settled, so
// closing the game in between can't lose it or settle it twice.
struct OnlineStake
{
    std::string match;    // the server's id; empty: no stake
    std::string account;  // that plays: for any other one the server says that the match never began
    int         tour       = -1;
    bool        isFriendly = false;  // against a friend
    int         team       = 0;      // the RankedTeamType that plays
    int         overs      = 2;
    int         coins      = 0;
    int         trophies   = 0;  // lost with the match; returned after a win or a draw
    int         roomType   = 0;  // for two against two
    int         mp = 0, mc = 0;  // the entry fee, which is returned only if the match never began
};
