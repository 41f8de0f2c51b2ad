#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <string>

// The leading players of a tournament, and the records of its teams.
namespace TournamentFactory
{
// In the order of the statistics screen: batting, then bowling.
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

// The best first, and equal ones in the order in which they first played. `category` as for mergePlayerStatsList.
std::vector<PlayerStat>   GetLeaders(const TournamentPrefs& run, StatsSubCategories list, std::optional<int> category = {});
void                      LogLeaders(const TournamentPrefs& run);            // for debugging: the first of every list
void                      LogTeams(const TournamentPrefs& run);              // the same for the matches of every team
std::optional<PlayerStat> getBestBowlingFigure(const TournamentPrefs& run);  // of one match

// The results of a team, in all matches or those of one category. A tie counts as played, but neither as won nor as lost.
struct TeamRecord
{
    int played = 0;
    int won    = 0;
    int lost   = 0;
    int tied   = 0;
};
TeamRecord GetTeamRecord(const TournamentPrefs& run, int team, std::optional<int> category = {});
// On a tour the matches of each category are a series: the team that has won more of them once all are played, or MATCH_TIE.
int        GetSeriesWinner(const TournamentPrefs& run, int category);

const Match* getBestMatchOf(const TournamentPrefs& run, int team);  // the win with the largest margin; null if there is none

// Of the user's side
struct UserRecords
{
    int totalRuns                 = 0;
    int totalWickets              = 0;  // taken
    int consecutiveWins           = 0;  // up to the last match
    int bestPartnerShip           = 0;
    int bestOpeningPartnerShip    = 0;
    int openingPartnershipAverage = 0;
};
UserRecords GetUserRecords(const TournamentPrefs& run);
}
