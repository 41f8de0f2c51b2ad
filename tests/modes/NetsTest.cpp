#include "engine/app/Application.h"
#include "engine/time/Clock.h"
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
