/*
 * Keeps the career totals of single-player and online matches apart, and derives rates from them.
 * UpdateStats adds to the career of the current mode, which it asks the GameManager for, and the
 * getters calculate averages from the totals on each call. The best values are different: they are
 * stored, and brought up to date only when somebody asks for them. Nothing but the start of a
 * match is counted until the first single-player match has been played.
 */
#include "user/profile/UserStatsManager.h"

#include "core/defines/MatchLaws.h"
#include "core/defines/MatchSettings.h"
#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"

namespace
{

// The casts come before the division, which would otherwise drop the fraction: 3 of 4 gives 75.
// Nothing played gives 0 instead of a division by zero. The result may exceed 100, as for a strike
// rate: 45 runs from 30 balls give 150.
float GetPercent(int part, int whole)
{
    return whole < 1 ? 0 : static_cast<float>(part) / static_cast<float>(whole) * 100;
}

// The player has seen it, so it is saved at once: later averages may be lower.
void KeepBest(float& best, float value)
{
    // An unchanged value isn't saved again, so the getters can be called often without writing the
    // profile each time.
    if (best == value)
        return;
    // The reference leads into the stats themselves, so the new value has to be there before the
    // profile is saved.
    best = value;
    if (GameManager* manager = GameManager::Instance())
        manager->SaveUserProfileData();
}
}

REFLECT(UserBaseStats)
{
    FIELD(winRate);
    FIELD(totalMatchesPlayed);
    FIELD(totalMatchesWon);
    FIELD(mostPickedBatsman);
    FIELD(mostPickedBowler);
    FIELD(totalRunsMade);
    FIELD(totalWicketsTaken);
    FIELD(averageStrikeRate);
    FIELD(bestStrikeRate);
    FIELD(averageEconomy);
    FIELD(bestEconomy);
    FIELD(totalBallsFaced);
    FIELD(lastBestStrikeRate);
    FIELD(totalRunsConceded);
    FIELD(totalBallsBowled);
    FIELD(lastBestEconomy);
}

REFLECT(SinglePlayerStats)
{
    // Adds the fields shared with the online stats to those listed here.
    Base<UserBaseStats>();
    FIELD(tournamentsPlayed);
    FIELD(tournamentsWon);
    FIELD(mostPlayedTournament);
    FIELD(legendsJourneyProgress);
    FIELD(totalEasyModeMatchesWon);
    FIELD(totalEasyModeMatchesPlayed);
    FIELD(totalMediumModeMatchesWon);
    FIELD(totalMediumModeMatchesPlayed);
    FIELD(threeConsecutiveMatchesWonCount);
}

REFLECT(UserStatsManager)
{
    // The names are given by hand because saves use them without the prefix of the members. They
    // must stay as they are, even if a member is renamed.
    Field("singlePlayerStats", &UserStatsManager::m_SinglePlayerStats);
    Field("multiPlayerStats", &UserStatsManager::m_MultiPlayerStats);
}

const UserBaseStats& UserStatsManager::Get(bool isSinglePlayer) const
{
    return isSinglePlayer ? m_SinglePlayerStats : m_MultiPlayerStats;
}

UserBaseStats& UserStatsManager::Get(bool isSinglePlayer)
{
    return isSinglePlayer ? m_SinglePlayerStats : m_MultiPlayerStats;
}

void UserStatsManager::UpdateStats(UserStatType type, int value)
{
    // The single-player count decides this for online values as well. A match therefore has to be
    // reported as played before its runs, balls and wickets.
    if (type != UserStatType::TotalMatchesPlayed && m_SinglePlayerStats.totalMatchesPlayed < 1)
        return;

    const GameManager*   manager        = GameManager::Instance();
    // Without a GameManager, values go to the single-player career, and the difficulty is taken
    // from index 0.
    const bool           isSinglePlayer = !manager || manager->IsSinglePlayer();
    const MatchSettings* match          = manager ? manager->GetMatchSettings() : nullptr;
    const auto           difficulty     = static_cast<GameDifficulty>(match ? match->getDifficultyIndex() : 0);
    UserBaseStats&       stats          = Get(isSinglePlayer);

    switch (type)
    {
    case UserStatType::TotalMatchesPlayed:
        (void)GetBestStrikeRate(isSinglePlayer);  // keeps it: the match that begins now may lower the average
        // The value is added, not set, here and below. It may be negative, as when
        // TakeBackFromCareer removes a restarted innings.
        stats.totalMatchesPlayed += value;
        if (isSinglePlayer && difficulty == GameDifficulty::EASY)
            m_SinglePlayerStats.totalEasyModeMatchesPlayed += value;
        if (isSinglePlayer && difficulty == GameDifficulty::MEDIUM)
            m_SinglePlayerStats.totalMediumModeMatchesPlayed += value;
        break;
    case UserStatType::TotalMatchesWon:
        stats.totalMatchesWon += value;
        if (!isSinglePlayer)
            break;
        // The streak grows with each win in single player, and doesn't end by itself: after a
        // match that wasn't won, EndWinningStreak must be called.
        m_SinglePlayerStats.threeConsecutiveMatchesWonCount += value;
        if (difficulty == GameDifficulty::EASY)
            m_SinglePlayerStats.totalEasyModeMatchesWon += value;
        if (difficulty == GameDifficulty::MEDIUM)
            m_SinglePlayerStats.totalMediumModeMatchesWon += value;
        break;
    // Only for runs of the player's own side: see CountForCareer.
    case UserStatType::TotalRunsScored: stats.totalRunsMade += value; break;
    case UserStatType::TotalWicketsTaken: stats.totalWicketsTaken += value; break;
    case UserStatType::TotalBallsFaced: stats.totalBallsFaced += value; break;
    case UserStatType::TotalRunsConceded: stats.totalRunsConceded += value; break;
    case UserStatType::TotalBallsBowled: stats.totalBallsBowled += value; break;
    }
}

// Writes to the online career directly, whatever mode the game is in now, which UpdateStats
// couldn't do. It keeps the same condition of a first single-player match.
void UserStatsManager::CountOnlineWin()
{
    if (m_SinglePlayerStats.totalMatchesPlayed > 0)
        ++m_MultiPlayerStats.totalMatchesWon;
}

float UserStatsManager::GetWinRate(bool isSinglePlayer) const
{
    return GetPercent(Get(isSinglePlayer).totalMatchesWon, Get(isSinglePlayer).totalMatchesPlayed);
}

float UserStatsManager::GetAverageStrikeRate(bool isSinglePlayer) const
{
    // Runs for each 100 balls, over the whole career and not the last match.
    return GetPercent(Get(isSinglePlayer).totalRunsMade, Get(isSinglePlayer).totalBallsFaced);
}

float UserStatsManager::GetBestStrikeRate(bool isSinglePlayer)
{
    float& best = Get(isSinglePlayer).lastBestStrikeRate;
    // A strike rate is better when it is higher. If the best is 120 and the average 130, 130 is
    // stored; when the average later falls to 110, 130 remains.
    KeepBest(best, std::max(best, GetAverageStrikeRate(isSinglePlayer)));
    return best;
}

float UserStatsManager::GetAverageEconomy(bool isSinglePlayer) const
{
    const UserBaseStats& stats = Get(isSinglePlayer);
    const int            overs = stats.totalBallsBowled / BallsPerOver;
    // Until a whole over has been bowled the result is 0, which GetBestEconomy takes for "no value
    // yet".
    return overs < 1 ? 0 : static_cast<float>(stats.totalRunsConceded) / static_cast<float>(overs);
}

float UserStatsManager::GetBestEconomy(bool isSinglePlayer)
{
    float&      best    = Get(isSinglePlayer).lastBestEconomy;
    const float average = GetAverageEconomy(isSinglePlayer);
    // Without a first value the best would stay 0 for ever.
    KeepBest(best, best == 0 ? average : std::min(best, average));
    return best;
}

bool UserStatsManager::GetThreeConsecutiveMatchesWon() const
{
    const int wins = m_SinglePlayerStats.threeConsecutiveMatchesWonCount;
    if (wins != 3)
        LoggerUtil::Log("singlePlayerStats.threeConsecutiveMatchesWonCount :: " + std::to_string(wins));
    // Exactly three, so a fourth win in a row makes it false again.
    return wins == 3;
}

void UserStatsManager::EndWinningStreak()
{
    m_SinglePlayerStats.threeConsecutiveMatchesWonCount = 0;
}

// Only two difficulties have their own counts, so false means medium, and matches at another
// difficulty appear in neither rate.
float UserStatsManager::GetModeWiseWinRate(bool isEasyMode) const
{
    const SinglePlayerStats& stats = m_SinglePlayerStats;
    return isEasyMode ? GetPercent(stats.totalEasyModeMatchesWon, stats.totalEasyModeMatchesPlayed)
                      : GetPercent(stats.totalMediumModeMatchesWon, stats.totalMediumModeMatchesPlayed);
}

int UserStatsManager::GetModeWiseTotalMatchesPlayed(bool isEasyMode) const
{
    return isEasyMode ? m_SinglePlayerStats.totalEasyModeMatchesPlayed : m_SinglePlayerStats.totalMediumModeMatchesPlayed;
}
