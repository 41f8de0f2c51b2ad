/*
 * Checks that difficulty rises with the progress of a chase and falls back after enough revives.
 */
#include "match/gameplay/MatchDifficulty.h"

#include "core/defines/MatchSettings.h"

#include <gtest/gtest.h>

TEST(MatchDifficulty, AChaseGetsHarderAtEachThresholdAndEasierWithRevives)
{
    constexpr int Thresholds[]{ 50, 75, 90 };
    MatchSettings settings{ .difficulty = "EASY" };
    int           slot = 0;
    std::string   labels;
    // Of 100, 45 needed means 55 percent done, past 50; 20 needed means 80, past 75; at 95, HARD
    // stays.
    for (const int needed : { 55, 45, 30, 20, 5 })
    {
        HardenWithProgress(settings, slot, needed, 100, Thresholds);
        labels += GetDifficultyLabel(settings) + ' ';
    }
    EXPECT_EQ(labels, "EASY MEDIUM MEDIUM HARD HARD ");

    EXPECT_FALSE(EaseAfterRevive(settings, 1, 2));
    EXPECT_TRUE(EaseAfterRevive(settings, 2, 2));
    EXPECT_EQ(settings.difficulty_bowling, "MEDIUM");
}
