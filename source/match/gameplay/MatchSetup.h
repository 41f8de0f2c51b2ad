#pragma once

#include "core/defines/MatchLaws.h"
#include "data/tables/PlayerDetails.h"

#include <functional>
#include <optional>
#include <vector>

class MatchInfo;
class Random;
struct MatchTerms;

// The two sides and the laws of a match.
struct MatchSetup
{
    MatchLaws                  laws;
    int                        userTeam     = 0;
    int                        opponentTeam = 1;
    std::vector<PlayerDetails> userPlayerDetails;  // elevens, in the order in which they bat
    std::vector<PlayerDetails> opponentPlayerDetails;
    bool                       isUserBatting = true;  // first
};

// In batting order, after the guest star if he has joined. The elevens of GameEntryPrefs are places in this list.
// If the opponent is known, nobody is in both squads.
std::vector<PlayerDetails> GetSquad(const MatchTerms& terms, int team, bool isUserTeam, int opponent = -1);

// For modes whose teams have other players than the tables, like bought ones. `source` returns none for any other match: `const
// bool IsLeagueRegistered = RegisterSquads(&FindBoughtSquad);` in the mode's source file.
using SquadSource = std::function<std::optional<std::vector<PlayerDetails>>(const MatchTerms& terms, int team)>;
bool RegisterSquads(SquadSource source);

// From the choices in the menus and at the toss.
MatchSetup GetMatchSetup(const MatchTerms& terms);

// Updates the players of a resumed match from the tables. A player who is no longer in them stays as saved.
void RefreshPlayers(MatchInfo& match, const MatchTerms& terms);

// A match before its first ball. The computer's openers are already chosen; the player chooses his own.
MatchInfo MakeMatch(MatchSetup setup, Random& random);

// Starts the next innings: of the other side, except after a follow-on. After a tie in limited overs it is the super over.
void ChangeInnings(MatchInfo& match, bool isFollowOn, Random& random);

// Starts the current innings again, as if no ball had been bowled.
void RestartInnings(MatchInfo& match, Random& random);
