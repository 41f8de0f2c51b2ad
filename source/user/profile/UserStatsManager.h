#pragma once

#include "engine/reflection/Reflected.h"

#include <string>

struct UserBaseStats
{
    float       winRate            = 0;
    int         totalMatchesPlayed = 0;
    int         totalMatchesWon    = 0;
    std::string mostPickedBatsman;
    std::string mostPickedBowler;
    int         totalRunsMade      = 0;
    int         totalWicketsTaken  = 0;
    float       averageStrikeRate  = 0;
    float       bestStrikeRate     = 0;
    float       averageEconomy     = 0;
    float       bestEconomy        = 0;
    int         totalBallsFaced    = 0;
    float       lastBestStrikeRate = 0;
    int         totalRunsConceded  = 0;
    int         totalBallsBowled   = 0;
    float       lastBestEconomy    = 0;
};

struct SinglePlayerStats : UserBaseStats
{
    int         tournamentsPlayed = 0;
    int         tournamentsWon    = 0;
    std::string mostPlayedTournament;
    int         legendsJourneyProgress          = 0;
    int         totalEasyModeMatchesWon         = 0;
    int         totalEasyModeMatchesPlayed      = 0;
    int         totalMediumModeMatchesWon       = 0;
    int         totalMediumModeMatchesPlayed    = 0;
    int         threeConsecutiveMatchesWonCount = 0;
};

enum class UserStatType {
    TotalMatchesPlayed,
    TotalMatchesWon,
    TotalRunsScored,
    TotalWicketsTaken,
    TotalBallsFaced,
    TotalRunsConceded,
    TotalBallsBowled
};

// The player's career, against the computer and online.
class UserStatsManager
{
    REFLECTED(UserStatsManager);

public:
    // Adds to the values of the current match's mode. Runs and wickets are counted from the first match against the computer
    // on.
    void UpdateStats(UserStatType type, int value);
    void CountOnlineWin();  // on a tour; also for a match that was left before its verdict

    float GetWinRate(bool isSinglePlayer) const;  // percent
    int   GetTotalMatchesPlayed(bool isSinglePlayer) const { return Get(isSinglePlayer).totalMatchesPlayed; }
    int   GetTotalRunsMade(bool isSinglePlayer) const { return Get(isSinglePlayer).totalRunsMade; }
    int   GetTotalWicketsTaken(bool isSinglePlayer) const { return Get(isSinglePlayer).totalWicketsTaken; }
    float GetAverageStrikeRate(bool isSinglePlayer) const;  // runs per hundred balls, as on every scorecard
    float GetBestStrikeRate(bool isSinglePlayer);
    float GetAverageEconomy(bool isSinglePlayer) const;  // for each completed over
    float GetBestEconomy(bool isSinglePlayer);
    // True only after exactly three wins, so that the player isn't told again after the fourth.
    bool  GetThreeConsecutiveMatchesWon() const;
    void  EndWinningStreak();  // after a loss against the computer

    float GetModeWiseWinRate(bool isEasyMode) const;  // percent, against the computer
    int   GetModeWiseTotalMatchesPlayed(bool isEasyMode) const;

    const SinglePlayerStats& GetSinglePlayerStats() const { return m_SinglePlayerStats; }
    const UserBaseStats&     GetMultiPlayerStats() const { return m_MultiPlayerStats; }

private:
    const UserBaseStats& Get(bool isSinglePlayer) const;
    UserBaseStats&       Get(bool isSinglePlayer);

    SinglePlayerStats m_SinglePlayerStats;
    UserBaseStats     m_MultiPlayerStats;
};
