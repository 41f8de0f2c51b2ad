#pragma once

#include "modes/tournaments/TournamentPrefs.h"

namespace TournamentFactory
{
using Standings = std::vector<TeamPerformance>;

// By points, then by net run rate; teams level in both keep their order.
Standings Rank(Standings rows);
Standings getGroupStandings(const TournamentPrefs& run, int group);

// The team's row in the table that a stage counts for; a knockout looks at the league's. Null if it has none.
TeamPerformance* FindRow(TournamentPrefs& run, TournamentStage stage, int team);

// Our net run rate is a sum: for each match the gap between the two scoring rates, plus for the winner and minus for the loser. Ties
// don't count.
void calculateNrrs(TournamentPrefs& run);
}
