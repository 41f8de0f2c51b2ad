#pragma once

#include "core/defines/ManagerTypes.h"
#include "user/profile/OnlineStake.h"

#include <optional>
#include <string>
#include <vector>

struct TourData;

// How an online match has ended for the player.
struct OnlineOutcome
{
    enum class Leaver { None, Player, Opponent };

    MatchResult result = MatchResult::None;  // None: it counts for nobody, and all stakes go back
    Leaver      leaver = Leaver::None;       // who has given it up
    int         mp = 0, mc = 0;              // that the server grants
    int         roomMatches = 0;             // of two against two, in this room

    bool operator==(const OnlineOutcome&) const = default;
};

// What the player gets when a match is settled.
struct OnlineReward
{
    int  coins    = 0;
    int  trophies = 0;
    int  xp       = 0;
    int  mp = 0, mc = 0;
    bool hasPack = false;
};

// Each match is paid for once, when it loads, and settled once: the stake that is open is a part of the saved profile.
namespace Stakes
{
// The wager of a tour, and the trophies that a loss there costs. -1: no tour. An older stake stays open until its verdict comes.
void                                      Pay(const std::string& match, int tour, bool isFriendly, int overs);
bool                                      GetIsOpen();  // of the last match
std::vector<OnlineStake>                  ListOpen();   // of all matches, the last one first
// Of that match. None, and nothing happens, if its stake isn't open.
[[nodiscard]] std::optional<OnlineReward> Settle(const std::string& match, const OnlineOutcome& outcome);

// The rule. Of `tour` only the pack is left out, because there may be no room for it.
OnlineReward GetReward(const TourData* tour, const OnlineStake& stake, const OnlineOutcome& outcome);
}
