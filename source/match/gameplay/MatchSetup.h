#pragma once

#include "core/defines/MatchLaws.h"
#include "data/tables/PlayerDetails.h"

#include <functional>
#include <optional>
#include <vector>

class GameManager;
class MatchInfo;
class Random;

// Who plays whom, and by which laws.
struct MatchSetup
{
    MatchLaws                  laws;
    int                        userTeam     = 0;
    int                        opponentTeam = 1;
    std::vector<PlayerDetails> userPlayerDetails;  // elevens, in the order in which they bat
    std::vector<PlayerDetails> opponentPlayerDetails;
    bool                       isUserBatting = true;  // first
};

// In batting order, behind the guest star if he has joined. The entry's elevens are places in this list.
std::vector<PlayerDetails> GetSquad(const GameManager& game, int team, bool isUserTeam);

// For a mode whose teams have other players than the tables say, like bought ones. It answers none for any other match:
// `const bool IsLeagueRegistered = RegisterSquads(&FindBoughtSquad);` in the mode's source file.
using SquadSource = std::function<std::optional<std::vector<PlayerDetails>>(const GameManager& game, int team)>;
bool RegisterSquads(SquadSource source);

// As it was chosen in the menus and at the toss.
MatchSetup GetMatchSetup(const GameManager& game);

// A resumed match takes over what the tables now say of its players. A player no longer in them stays as he was saved.
void RefreshPlayers(MatchInfo& match, const GameManager& game);

// A match before its first ball. The computer's openers are in; the player chooses his.
MatchInfo MakeMatch(MatchSetup setup, Random& random);

// The next innings begins: the other side's, but for a follow-on. After a tie in limited overs it is the super over's.
void ChangeInnings(MatchInfo& match, bool isFollowOn, Random& random);

// The current innings begins anew, as if nothing had been bowled.
void RestartInnings(MatchInfo& match, Random& random);
