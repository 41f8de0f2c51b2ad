#include "match/gameplay/Interludes.h"

#include "engine/Random.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/Scoring.h"

#include <gtest/gtest.h>

TEST(Interludes, BoundariesInARowAreCountedAnewAfterTheirScene)
{
    MatchSetup setup;
    for (int player = 1; player <= 11; ++player)
    {
        setup.userPlayerDetails.push_back({ .ID = player });
        setup.opponentPlayerDetails.push_back({ .ID = 100 + player });
    }
    Random    random;
    MatchInfo match = MakeMatch(setup, random);
    BringInBatsman(match, 0);
    BringInBatsman(match, 1);
    BringOnBowler(match, 0);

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
    EXPECT_EQ(ballsWithScene, std::vector{ 3 });
}
