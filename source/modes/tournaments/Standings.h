#pragma once

#include "modes/tournaments/TournamentPrefs.h"

namespace TournamentFactory
{
using Standings = std::vector<TeamPerformance>;

// Sorts by points, then by net run rate; equal teams keep their order.
Standings Rank(Standings rows);
Standings getGroupStandings(const TournamentPrefs& run, int group);

// The team's row in the table of this stage; for a knockout, in the league's. Null if it has none.
TeamPerformance* FindRow(TournamentPrefs& run, TournamentStage stage, int team);

// The net run rate is a sum: for each match the difference between the two scoring rates, added for the winner and subtracted
// for the loser. Ties don't count.
void calculateNrrs(TournamentPrefs& run);
}
