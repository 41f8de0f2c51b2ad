#pragma once

#include "core/defines/TournamentType.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct TournamentPrefs;

// The tournaments for which the players have voted: one is open today, another one this week. There is a waiting time between
// their matches.
namespace TournamentFBPoll
{
// Tournaments are named by their tags, 0 to 50, which aren't their types.
struct DayData
{
    int Day          = 0;  // from 1
    int TournamentID = -1;
};
struct WeeklyData
{
    int Week         = 0;
    int TournamentID = -1;
};
struct CloudConfig
{
    std::string             StartDateText;
    int                     NextMatchDelayInMinutes = 0;
    std::vector<DayData>    DayDatas;  // repeated after the last day; a day may have none
    std::vector<WeeklyData> WeeklyDatas;
};

CloudConfig GetConfig();  // the server's, or else content/Settings/TournamentPoll.json

// -1: none is open.
int GetTournamentDailyUnlockedID(const CloudConfig& config, std::int64_t utcTicks);
int GetTournamentWeeklyUnlockedID(const CloudConfig& config, std::int64_t utcTicks);

std::optional<TournamentType> FindTournament(int tag);

std::int64_t GetServerDateTime();  // UTC ticks

// For a run that the poll has opened.
void   SetNextMatchStartDate(TournamentPrefs& run);
double GetSecondsToNextMatch(const TournamentPrefs& run);  // 0 or less: it can be played
// If the clock was set back, the wait starts again. Otherwise it would last longer by that time. True if it has changed.
bool   LimitWait(TournamentPrefs& run);
}
