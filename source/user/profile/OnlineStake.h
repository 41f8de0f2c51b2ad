#pragma once

#include <string>

// What the player has put into an online match. It is saved together with the wallet that paid, and goes when the match is settled:
// so a game that is closed in between can neither lose it nor settle it twice.
struct OnlineStake
{
    std::string match;  // the server's id; empty: nothing is open
    int         tour       = -1;
    bool        isFriendly = false;  // against a friend
    int         team       = 0;      // the RankedTeamType that plays
    int         overs      = 2;
    int         coins      = 0;
    int         trophies   = 0;  // that a loss costs; a win or a draw gives them back
    int         roomType   = 0;  // where two play against two
    int         mp = 0, mc = 0;  // the entry fee: it comes back only if the match never began
};
