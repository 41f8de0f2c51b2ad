#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <span>

class Random;
struct TeamInfo;

namespace TournamentFactory
{
// Continues the tournament up to the player's next fixture or to its end: simulates the other fixtures by the teams' ratings,
// and pairs the teams of each later stage in time. `teams` is the teams table. False if the stages don't fit together, so that
// the tournament can't continue.
[[nodiscard]] bool decideNonUserWinner(TournamentPrefs& run, std::span<const TeamInfo> teams, Random& random);
}
