#include "engine/app/Application.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/ball/BallContact.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "tests/TestGame.h"

TEST(Nets, BowlersWaitWhileThePlayerLooksAway)
{
    TestGame game;
    game.LoadScene("Main_Menu");
    ASSERT_TRUE(game.Play("tap Nets\n wait Start 20\n tap Start\n wait Stroke 20"));
    Application::Get().SetHasFocus(false);
    EXPECT_TRUE(game.Play("wait Start"));
    EXPECT_EQ(Clock::Get().GetScale(), 0);
    Application::Get().SetHasFocus(true);
}

TEST(Nets, StopABallOffTheStumps)
{
    constexpr float CageWidth = 4.4f;

    TestGame game;
    game.LoadScene("Main_Menu");
    ASSERT_TRUE(game.Play("tap Nets\n wait Start 20\n tap Start\n wait Stroke 20"));
    Ball&         ball = *GameObject::FindFirst<Ball>();
    const Vector3 stumps(0.1f, 0.6f, StumpsZ);
    ball.Hit(stumps, Forward);
    ball.ApplyContact({ .kind = BallContact::Kind::Stumps, .place = stumps, .velocity = { 8, 2, 2 } });
    ASSERT_TRUE(game.Play("wait 1"));
    EXPECT_GT(ball.GetPosition().x, 1);
    EXPECT_LT(ball.GetPosition().x, CageWidth / 2);
}

TEST(Nets, HaveSmallerPicturesAtLowerQuality)
{
    TestGame game;
    game.LoadScene("Main_Menu");
    ASSERT_TRUE(game.Play("tap Settings\n tap GameMode\n tap Medium\n key Escape\n tap Nets\n wait Start 20"));
    EXPECT_TRUE(Scenes::Get().Find("Mode_NetsLow"));
}

TEST(Nets, BatsmenWearCapsAgainstSpinAndHelmetsAgainstPace)
{
    TestGame game;
    game.LoadScene("Main_Menu");
    const auto hasCap = [] {
        const BatsmanController& batsmen = *GamePlayController::Instance()->GetBatsmanController();
        return batsmen.GetOnStrikeBatsmanGameobject()->FindPath("Model/HairsAndBeardsRoot/Player_Cap")->GetIsActive();
    };
    ASSERT_TRUE(game.Play("tap Nets\n wait Start 20\n tap \"Off spin\"\n tap Start\n wait Stroke 20"));
    EXPECT_TRUE(hasCap());
    ASSERT_TRUE(game.Play("tap PauseButton\n tap Fast\n tap Start\n wait Stroke 20"));
    EXPECT_FALSE(hasCap());
}
