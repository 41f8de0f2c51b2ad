#include "engine/app/Application.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Stages.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

// At first the players still talk. Their scene waits for the window, and no pause screen comes.
TEST(ReviewOffer, WaitsWhileAnotherWindowIsInFront)
{
    TestGame game({ .frameSeconds = 0.05 });
    ASSERT_TRUE(game.Play("watch yes\n scene ReviewTrial\n wait AskNotOut 60\n tap AskNotOut\n wait TakeDRSBtn 900"));
    Application::Get().SetHasFocus(false);
    game.RunSeconds(20);
    Application::Get().SetHasFocus(true);
    EXPECT_TRUE(game.Play("watch yes\n tap TakeDRSBtn\n wait PITCHING 40"));
}

TEST(ReviewOffer, IsAsFarAsASkippedSignalLeads)
{
    TestGame game({ .frameSeconds = 0.05 });
    ASSERT_TRUE(game.Play("watch yes\n scene ReviewTrial\n wait AskLegBefore 60\n tap AskLegBefore\n wait SkipSignal 900\n"
                          "tap SkipSignal\n wait CancelDRSBtn\n tap CancelDRSBtn"));
    EXPECT_TRUE(game.RunUntil([] { return GetIsWicketCelebration(CutScenesController::Instance()->CurrentCutSceneID()); }, 10));
}

TEST(ReviewOffer, DoesntEndASkipIfTheComputerDeclines)
{
    TestGame game({ .frameSeconds = 0.05 });
    ASSERT_TRUE(game.Play("watch yes\n scene ReviewTrial\n wait AskEdge 60\n tap AskEdge\n wait SkipSignal 900"));
    GamePlayController& play           = *GamePlayController::Instance();
    const auto          giveToComputer = [&play](Resume resume) {
        play.isPlayedByComputer                                 = true;
        play.GetMatchInfo()->GetInnings().iBattingTeamDRSReview = 1;  // which it doesn't waste on a clear edge
        play.GetBallOutcome().appeal.isReallyOut                = true;
        resume();
    };
    play.GetStages().Add(Stage::Decision, play, giveToComputer, -1);
    ASSERT_TRUE(game.Play("watch yes\n tap SkipSignal"));
    EXPECT_FALSE(
        game.RunUntil([] { return GetIsWicketCelebration(CutScenesController::Instance()->CurrentCutSceneID()); }, 20));
    EXPECT_TRUE(game.Play("watch yes\n wait AskEdge 1"));
}
