/*
 * Draws ten thousand tosses from a fixed seed, so every run sees the same sequence, and compares
 * the shares of wins and of batting choices with the intended odds.
 */
#include "setup/prematch/Toss.h"
#include "core/defines/MatchDefines.h"
#include "engine/Random.h"

#include <gtest/gtest.h>

TEST(Toss, TheUserWinsTwentyNineInAHundredAndTheComputerMostlyBats)
{
    constexpr int Tosses = 10'000;

    Random random(7);
    int    won = 0, computerBats = 0;
    for (int i = 0; i < Tosses; ++i)
    {
        const Defines::TossResult toss = DrawToss(random);
        // The computer chooses immediately, while the user is asked.
        EXPECT_NE(GetHasUserWonToss(toss), GetIsTossDecided(toss));
        won += GetHasUserWonToss(toss);
        computerBats += GetIsTossDecided(toss) && !GetDoesUserBatFirst(toss);
    }
    EXPECT_NEAR(100.0 * won / Tosses, 29, 1.5);
    // Measured against the tosses the user lost, about 7,100, not against all of them.
    EXPECT_NEAR(100.0 * computerBats / (Tosses - won), 80, 1.5);
}
