#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <span>

class Random;
struct TeamInfo;

namespace TournamentFactory
{
// Plays the tournament forward, up to the player's next fixture or to its end: simulates the other fixtures by the teams' ratings, and
// pairs each later stage when it is due. `teams` is the teams table. False if the stages don't fit together, so that it can't go on.
[[nodiscard]] bool decideNonUserWinner(TournamentPrefs& run, std::span<const TeamInfo> teams, Random& random);
}
