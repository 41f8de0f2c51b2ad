#include "presentation/replays/HighlightsData.h"

#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "presentation/replays/ReplayChoice.h"
#include "tests/TestGame.h"
#include "tools/matches/UnattendedMatch.h"
#include "user/manager/GameManager.h"

TEST(Highlights, SavedBallsEndAsTheyDidLiveAndLeadBackToTheirMenu)
{
    constexpr std::size_t Clips = 4;
    TestGame              game({ .start = TestGame::Start::Engine, .frameSeconds = 0.05 });
    OpenUnattendedMatch(game.GetEngine(), { .overs = 20 });

    HighlightsData           highlights{ .gameEntryPrefs = game.GetManager().GetGameEntryPrefObj() };
    std::vector<BallOutcome> live, replayed;
    BallOutcome              lastDead;
    GamePlayController&      play = *GamePlayController::Instance();
    MatchEvents::Get().onBallDead.Add(play, [&](const BallOutcome& ball) { lastDead = ball; });
    MatchEvents::Get().onBallScored.Add(play, [&](const BallScored& ball) {
        if (ChooseReplayTransition(ball.outcome) == TransitionId::None)
            return;
        highlights.AddData(ToHighlightBall(play.GetFlow().GetLastBall()));
        live.push_back(lastDead);
    });
    ASSERT_TRUE(game.RunUntil([&] { return live.size() == Clips; }, 3000));
    SaveHighlights(highlights, "MATCH DRAWN");

    game.Restart();
    game.LoadScene("Main_Menu");
    MatchEvents::Get().onBallDead.Add(game.GetManager(), [&](const BallOutcome& ball) { replayed.push_back(ball); });
    ASSERT_TRUE(game.Play(
        "tap Account\n tap OpenHighlights\n tap PlayButton\n tap YES\n wait HighlightsMark 30\n wait HighlightsMenuView 200"));
    EXPECT_EQ(replayed, live);
    EXPECT_FALSE(game.GetManager().isHighlightMatch);

    ASSERT_TRUE(game.Play("tap DeleteButton\n tap YES\n wait \"Finish a match to see its highlights here.\""));
    EXPECT_FALSE(LoadHighlights(1));
}

TEST(Highlights, WaitBesideTheMatchThatIsLeft)
{
    TestGame game;
    SaveCollectedBall({ .outcome = { .runs = 4 } }, 0);
    SaveCollectedBall({ .outcome = { .runs = 6 } }, 1);
    game.Restart();
    ASSERT_EQ(LoadCollectedBalls().size(), 2u);
    EXPECT_EQ(LoadCollectedBalls().back().outcome.runs, 6);

    GameManager::Instance()->SetGameMode(Defines::GameMode::SUPER_OVER);
    EXPECT_TRUE(LoadCollectedBalls().empty());
    GameManager::Instance()->SetGameMode(Defines::GameMode::QUICK_MATCH);
    DeleteCollectedBalls();
    EXPECT_TRUE(LoadCollectedBalls().empty());
}
