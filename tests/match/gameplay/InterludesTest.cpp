/*
 * Checks that a row of boundaries earns its scene once and then starts again from zero.
 */
#include "match/gameplay/Interludes.h"

#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchMode.h"
#include "tests/match/gameplay/SmallMatch.h"

#include <gtest/gtest.h>

TEST(Interludes, BoundariesInARowAreCountedAnewAfterTheirScene)
{
    MatchInfo        match = MakeSmallMatch();
    InterludeState   state;
    std::vector<int> ballsWithScene;
    for (int ball = 1; ball <= 5; ++ball)
    {
        ScoreBall(match, { .isHit = true, .runs = 6 });
        NoteBall(state, { .match = match, .outcome = {} });
        while (const std::optional<SceneCue> cue = TakeInterlude(match, {}, state))
            if (*cue == SceneCue::BoundariesInARow)
                ballsWithScene.push_back(ball);
    }
    // With five sixes the scene comes at ball 3; balls 4 and 5 make a new row of only two.
    EXPECT_EQ(ballsWithScene, std::vector{ 3 });
}
