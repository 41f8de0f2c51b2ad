/*
 * Feeds match results into the career statistics of a test game's profile and checks the figures
 * derived from them: strike rates, the best of them and the winning streak. The updates add up, so
 * their order decides what a later reading gives.
 */
#include "data/saves/GamePrefsManager.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

TEST(UserStatsManager, StrikeRatesAreRunsPerHundredBallsAndALossEndsAWinningStreak)
{
    const TestGame    game({ .start = TestGame::Start::Manager });
    UserStatsManager& career = TestGame::GetProfile().userStatsManager;
    TestGame::GetManager().SetIsUserBatting(false);  // first: the runs of a chase count too
    const auto win = [&career] { career.UpdateStats(UserStatType::TotalMatchesWon, 1); };

    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalRunsScored, 45);
    career.UpdateStats(UserStatType::TotalBallsFaced, 30);
    EXPECT_EQ(career.GetAverageStrikeRate(true), 150);

    win();
    win();
    // The third win after this starts again from one, so three wins in all aren't enough. The
    // streak counts at exactly three: two more wins make it true, and a fourth makes it false
    // again.
    career.EndWinningStreak();
    win();
    EXPECT_FALSE(career.GetThreeConsecutiveMatchesWon());
    win();
    win();
    EXPECT_TRUE(career.GetThreeConsecutiveMatchesWon());
    win();
    EXPECT_FALSE(career.GetThreeConsecutiveMatchesWon());
}

TEST(UserStatsManager, TheBestStrikeRateOutlivesACrashOnceItWasShown)
{
    const TestGame    game({ .start = TestGame::Start::Manager });
    UserStatsManager& career = TestGame::GetProfile().userStatsManager;
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalRunsScored, 45);
    career.UpdateStats(UserStatType::TotalBallsFaced, 30);
    EXPECT_EQ(career.GetBestStrikeRate(true), 150);

    UserStatsManager saved = GamePrefsManager::Instance().Load<UserProfile>().value().userStatsManager;
    // With 60 balls for 45 runs the current rate falls to 75, so 150 can only come from the best
    // rate that was saved.
    saved.UpdateStats(UserStatType::TotalBallsFaced, 30);
    EXPECT_EQ(saved.GetBestStrikeRate(true), 150);
}

TEST(UserStatsManager, TheBestStrikeRateCountsAlsoIfNobodyLookedAtIt)
{
    const TestGame    game({ .start = TestGame::Start::Manager });
    UserStatsManager& career = TestGame::GetProfile().userStatsManager;
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalRunsScored, 45);
    career.UpdateStats(UserStatType::TotalBallsFaced, 30);

    // A second match without runs lowers the rate to 75. The 150 of the first has to be kept
    // although nothing read it in between.
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalBallsFaced, 30);
    EXPECT_EQ(career.GetBestStrikeRate(true), 150);
}
