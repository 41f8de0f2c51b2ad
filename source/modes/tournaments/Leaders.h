#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <string>

// Who leads a tournament in what, and the records of its teams.
namespace TournamentFactory
{
// In the order in which the statistics screen steps through them: batting, then bowling.
enum class StatsSubCategories {
    MOST_RUNS,
    HIGHEST_BATTING_AVERAGE,
    HIGHEST_INDIVIDUAL_SCORE,
    HIGHESTFIFTIES,
    HIGHESTCENTURIES,
    MOST_WICKETS,
    BEST_ECONOMY_RATE,
    BEST_BOWLING_AVERAGE,
    BEST_BOWLING_FIGURE,
    END_CATEGORIES
};
const char* GetTitle(StatsSubCategories list);
std::string GetValueText(StatsSubCategories list, const PlayerStat& player);  // "4/21"

// The best first; equal ones as they first played. `category` as for mergePlayerStatsList.
std::vector<PlayerStat>   GetLeaders(const TournamentPrefs& run, StatsSubCategories list, std::optional<int> category = {});
std::optional<PlayerStat> getBestBowlingFigure(const TournamentPrefs& run);  // of one match

// Of a team, over all matches or those of one category. Ties are played, and neither won nor lost.
struct TeamRecord
{
    int played = 0;
    int won    = 0;
    int lost   = 0;
    int tied   = 0;
};
TeamRecord GetTeamRecord(const TournamentPrefs& run, int team, std::optional<int> category = {});
// A tour plays its matches of each category as a series: who has won more of them once all are played, or MATCH_TIE.
int        GetSeriesWinner(const TournamentPrefs& run, int category);

const Match* getBestMatchOf(const TournamentPrefs& run, int team);  // its clearest win; null if it has none

// Of the user's side
struct UserRecords
{
    int totalRuns                 = 0;
    int totalWickets              = 0;  // taken
    int consecutiveWins           = 0;  // up to now
    int bestPartnerShip           = 0;
    int bestOpeningPartnerShip    = 0;
    int openingPartnershipAverage = 0;
};
UserRecords GetUserRecords(const TournamentPrefs& run);
}
