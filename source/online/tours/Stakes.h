#pragma once

#include "core/defines/ManagerTypes.h"
#include "user/profile/OnlineStake.h"

#include <optional>
#include <string>
#include <vector>

class MatchInfo;
struct TourData;

// The result of an online match for this player.
struct OnlineOutcome
{
    enum class Leaver { None, Player, Opponent };

    MatchResult result = MatchResult::None;  // None: it doesn't count, and all stakes are returned
    Leaver      leaver = Leaver::None;       // the side that has given up
    int         mp = 0, mc = 0;              // granted by the server
    int         roomMatches = 0;             // of two against two, in this room
    bool        isCounted   = true;          // by the server's boards, which take no points of very short matches
    bool        isCalledOff = false;         // a player was gone before the match began

    bool operator==(const OnlineOutcome&) const = default;
};

// The player's rewards for a match.
struct OnlineReward
{
    int  coins    = 0;
    int  trophies = 0;
    int  xp       = 0;
    int  mp = 0, mc = 0;
    bool hasPack = false;
};

// Each match is paid for once, when it loads, and settled once. Open stakes are saved in the profile.
namespace Stakes
{
// Takes the wager of a tour, and the trophies that a loss costs. -1: no tour. Older stakes stay open until their verdict comes.
void                                      Pay(const std::string& match, int tour, bool isFriendly, int overs);
bool                                      GetIsOpen();  // of the last match
std::vector<OnlineStake>                  ListOpen();   // of all matches, the last one first
// Settles this match. None, and nothing changes, if its stake isn't open.
[[nodiscard]] std::optional<OnlineReward> Settle(const std::string& match, const OnlineOutcome& outcome);

// The score card of a running match has come from another device, and counts whole for the career. Not if the profile has come from
// another device too, and its last match is another one: then its career can't tell which balls it already contains.
void CountScoreCard(const std::string& match, const MatchInfo& card);

// Calculates the reward. It doesn't include the pack of a tour, because there may be no room for it.
OnlineReward GetReward(const TourData* tour, const OnlineStake& stake, const OnlineOutcome& outcome);
}
