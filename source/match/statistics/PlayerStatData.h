#pragma once

#include <string>

// One player's career in one format.
struct PlayerStatData
{
    std::string Name;
    int         UID           = 0;
    int         MatchesPlayed = 0;

    int         TotalBattingInnings = 0;  // with a ball faced
    int         NotOuts             = 0;
    int         TotalRuns           = 0;
    int         TotalBallsFaced     = 0;
    int         TotalFifties        = 0;  // 50 to 99
    int         TotalHundreds       = 0;
    std::string Highscore           = "0";  // "104*": not out

    int         TotalBowlingInnings = 0;  // with a ball bowled
    int         TotalBallsBowled    = 0;
    int         TotalRunsGiven      = 0;
    int         TotalWickets        = 0;
    std::string BestBowling         = "0/0";  // wickets and runs

    // With two decimals; 0 where there is nothing to divide by.
    float BattingAverage() const;
    float BowlingAverage() const;
};
