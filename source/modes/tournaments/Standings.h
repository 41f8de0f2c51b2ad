#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <optional>

namespace TournamentFactory
{
using Standings = std::vector<TeamPerformance>;

// Sorts by points, then by net run rate; equal teams keep their order.
Standings Rank(Standings rows);
Standings getGroupStandings(const TournamentPrefs& run, int group);

// Where a team stands in the last table that it reached, with its points from all of them.
struct Place
{
    int  group           = 0;  // the pool in which it began
    bool isInSuperSeries = false;
    int  rank            = 0;
    int  points          = 0;
};
std::optional<Place> FindPlace(const TournamentPrefs& run, int team);

// The team's row in the table of this stage; for a knockout, in the league's. Null if it has none.
TeamPerformance* FindRow(TournamentPrefs& run, TournamentStage stage, int team);

// The net run rate is a sum: for each match the difference between the two scoring rates, added for the winner and subtracted
// for the loser. Ties don't count.
void calculateNrrs(TournamentPrefs& run);
}
