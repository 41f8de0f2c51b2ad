/*
 * Checks when a player forfeits a match for unfair play: by bowling extras one after the other, or
 * by leaving the game during the run-up. The fixture starts a match, adds the judge to it and
 * counts the forfeits that are announced.
 */
#include "online/match/turns/FairPlay.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/events/EventManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Application.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
// A match in which the player bowls.
class FairPlayTest : public GameTest
{
protected:
    void SetUp() override
    {
        // The order matters: the data is loaded for the match that was entered, and the judge
        // joins only once the play is running.
        GameManager& game = GetManager();
        game.SetMatchEntry({ .userTeam = 0, .opponentTeam = 1, .matchSettings = MatchSettings{ .overs = 5 } });
        game.SaveGameEntryPrefs();
        ASSERT_TRUE(GameDataReader::Instance().LoadDataBasedOnMatchType());
        GameObject& object = GameObject::Create("Play");
        play               = &object.Add<GamePlayController>();
        RunFrames(3);
        play->OnStadiumLoaded();
        RunFrames(3);
        object.Add<FairPlay>();
        EventManager::StartListening(GameEvents::ON_MATCH_FORFIT, this, &FairPlayTest::OnForfeit);
    }

    // The listener is bound to this fixture, which is gone after the test.
    void TearDown() override { EventManager::StopListening(GameEvents::ON_MATCH_FORFIT, this, &FairPlayTest::OnForfeit); }

    void OnForfeit() { ++forfeits; }

    void Bowl(const BallOutcome& ball)
    {
        // The ball isn't simulated. Its outcome is written straight into the play, and ending the
        // cycle makes it count.
        play->GetBallOutcome() = ball;
        play->ResetGamePlayCycle(true, true, false);
        RunSeconds(3);
    }

    void Minimise()
    {
        // One frame has to run during the pause, or nobody would notice it. The seconds afterwards
        // leave time for a verdict.
        Application::Get().SetIsPaused(true);
        RunFrames();
        Application::Get().SetIsPaused(false);
        RunSeconds(3);
    }

    GamePlayController* play     = nullptr;
    int                 forfeits = 0;
};
}

TEST_F(FairPlayTest, OnlyThreeExtrasInARowLoseTheMatch)
{
    // The fair ball in the middle ends the first row of two. The last two start a new one, so the
    // next wide is its third.
    const BallOutcome wide{ .isWideBall = true }, noBall{ .isNoBall = true }, fair;
    for (const BallOutcome& ball : { wide, noBall, fair, noBall, wide })
        Bowl(ball);
    EXPECT_EQ(forfeits, 0);
    Bowl(wide);
    EXPECT_EQ(forfeits, 1);
}

TEST_F(FairPlayTest, TheFourthTimeThatABallIsLeftAloneLosesTheMatch)
{
    // Five would be more than enough to lose, but no ball is on its way, so they don't count.
    for (int i = 0; i < 5; ++i)
        Minimise();  // between the balls
    for (int i = 0; i < 3; ++i)
    {
        // The pause falls between the run-up and the dead ball. Three such balls are forgiven, and
        // the fourth isn't.
        MatchEvents::Get().onRunUp.Call();
        Minimise();
        MatchEvents::Get().onBallDead.Call({});
    }
    EXPECT_EQ(forfeits, 0);
    MatchEvents::Get().onRunUp.Call();
    Minimise();
    EXPECT_EQ(forfeits, 1);
}
