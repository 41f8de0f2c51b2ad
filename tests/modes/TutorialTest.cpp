/*
 * Runs the tutorial in two ways: with scripts of taps and drags against the scenes, and by calling
 * GameplayTutorial directly. The scripts cover restarts, skipping and the first ball bowled; the
 * direct calls cover rewards and controls. Each entry of Steps ends where the next one takes over,
 * so they have to be played in order and from the first.
 */
#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchProgress.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <gtest/gtest.h>

namespace
{
// From one step of the lessons to the next
constexpr std::string_view Steps[] = {
    "tap AgreeButton\nwait Next 20",
    "tap Next\ntap Next\nwait \"Tap the arrow to step across\" 20",
    "tap ToLeft\nwait \"Now! Swipe along the arrow, and let go\" 20",
    "drag 960,540 730,740 0.3\nwait \"What a shot!\" 60\ntap Next\nwait \"Now! Swipe along the arrow, and let go\" 20\n"
    "drag 960,540 1150,770 0.3\nwait StartRun",
};

// ASSERT_TRUE needs a function that returns void, and a failed step leaves only this function, not
// the test that called it.
void PlaySteps(TestGame& game, std::size_t count)
{
    game.LoadScene("FirstScene");
    for (std::size_t step = 0; step < count; ++step)
        ASSERT_TRUE(game.Play(Steps[step]));
}
}

TEST(Tutorial, CanBeSkippedAndBrokenOffAtAnyStep)
{
    for (std::size_t count = 1; count <= std::size(Steps); ++count)
    {
        SCOPED_TRACE(Steps[count - 1]);
        TestGame game({ .start = TestGameOptions::Start::Engine, .frameSeconds = 0.02 });
        PlaySteps(game, count);
        game.Restart();
        game.LoadScene("FirstScene");
        // The agreement isn't asked for again after the restart, so this wait stands in for step 0
        // and the loop goes on with step 1.
        ASSERT_TRUE(game.Play("wait Next 20")) << "broken off, it begins anew";
        for (std::size_t step = 1; step < count; ++step)
            ASSERT_TRUE(game.Play(Steps[step]));
        EXPECT_TRUE(SoundManager::Instance().isSoundPlaying(SoundEventID::Music_Menu));
        ASSERT_TRUE(game.Play("tap Skip"));
        EXPECT_TRUE(game.RunUntil([] { return Orvel::UI::MainMenuStateMachine::Instance() != nullptr; }));
        EXPECT_TRUE(Settings::GetIsOn(Settings::Switch::Commentary));
        EXPECT_FALSE(GameplayTutorial::GetIsDue());
    }
}

TEST(Tutorial, TheFirstBallBowledTakesAWicketFromEitherSide)
{
    constexpr int LessonsOfBatting = 4;
    for (const std::string side : { "LeftSideButton", "RightSideButton" })
        for (const std::uint64_t seed : { 1, 2, 3, 4, 5 })
        {
            SCOPED_TRACE(testing::Message() << side << ", seed " << seed);
            TestGame game({ .start = TestGameOptions::Start::Engine, .frameSeconds = 0.02, .seed = seed });
            PlaySteps(game, 1);
            // Runs three times for four lessons: the last is still open when the innings is
            // declared, and the reset after that leads on to bowling.
            for (int lesson = 1; lesson < LessonsOfBatting; ++lesson)
                GameplayTutorial::Instance()->CompleteTutorial();
            Declare(*GamePlayController::Instance()->GetMatchInfo());
            GamePlayController::Instance()->ResetGamePlayCycle(false, false, false);
            ASSERT_TRUE(game.Play("wait \"Your turn to bowl\" 20\n tap Next\n tap " + side +
                                  "\n wait \"Drag the marker onto the ring on the pitch, and let go\"\n"
                                  "drag 960,540 960,350 0.6\n tap ButtonOk\n tap \"IN SWINGER\"\n"
                                  "wait \"Swipe along the arrow for more movement\"\n drag 960,540 1160,540 0.15\n"
                                  "wait \"That will trouble him. Confirm it\""));
            // Read before the last taps send the ball off. The swipe must bring more than the
            // middle between 1 and the most: where the most is 3, more than 2. abs allows movement
            // to either side.
            const DeliveryInput& input = GamePlayController::Instance()->GetBowlerController()->GetInput();
            EXPECT_GT(std::abs(input.GetMovement()), (1 + input.GetAbility().mostMovement) / 2)
                << "a quick swipe is seen to work";
            EXPECT_TRUE(game.Play("tap ButtonOk\n tap ButtonOk\n wait Bowled 20"));
        }
}

TEST(Tutorial, RewardsComeOnceHoweverOftenItIsBegun)
{
    TestGame game;
    for (int time = 0; time < 2; ++time)
    {
        ASSERT_TRUE(GameplayTutorial::Begin());
        GameplayTutorial& tutorial = *GameplayTutorial::Instance();
        while (!tutorial.IsFinalTutorial())
            tutorial.CompleteTutorial();
        // Each round leaves the last lesson by another way. The wallet must hold the reward just
        // once after both, so the second round may add nothing.
        if (time == 0)
            tutorial.SkipTutorial();  // the coach has shown them already
        else
            tutorial.OnCoachDismissed();
        const std::vector<ItemAttributes>& rewards = tutorial.GetLessons().lessons.back().rewards;
        ASSERT_FALSE(rewards.empty());
        EXPECT_EQ(TestGame::GetWallet().Get(Wallet::Coins), rewards.front().value);
    }
}

TEST(Tutorial, WhoLeavesItBeforeTheChoiceOfControlsKeepsThoseHeHasLearnt)
{
    TestGame game;
    ASSERT_TRUE(GameplayTutorial::Begin());
    GameplayTutorial& tutorial = *GameplayTutorial::Instance();
    while (!tutorial.IsFinalTutorial())
        tutorial.CompleteTutorial();
    // Skipped at the last lesson, with the ones before it completed: swipe control has to stay on
    // although no choice was made.
    tutorial.SkipTutorial();
    EXPECT_TRUE(Settings::GetIsSwipeControl());
}
