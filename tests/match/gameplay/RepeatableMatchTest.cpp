/*
 * Plays unattended matches on a test engine to check that results can be reproduced and that
 * hiding parts of the match can be undone. One test feeds the same commands to a seeded match at
 * two frame rates and compares the books as JSON. Another lets the match check its own replays
 * while it runs. The last one lays two requests to hide over each other and counts the striker's
 * enabled drawables as they are withdrawn.
 */
#include "engine/drawing/Drawable.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "tests/TestGame.h"
#include "tools/matches/UnattendedMatch.h"

#include <gtest/gtest.h>

namespace
{
// Swings at every ball and calls for a run, always at the same steps of it.
Routine BatByCommands()
{
    GamePlayController& play = *GamePlayController::Instance();
    // The loop has no end of its own; PlayAnOverAt stops the routine by its id.
    for (int ball = 0;; ++ball)
    {
        // The previous ball may still be in play here. Without this wait it would be given a
        // second shot.
        while (play.GetBallController()->GetIsBallReleased())
            co_await NextPass();
        while (!play.GetBallController()->GetIsBallReleased() || play.GetBallController()->GetPosition().z < 0)
        {
            play.GetCommands().Push(ContinueCommand{});
            co_await NextPass();
        }
        // Seven directions come round in turn, from 100 degrees in steps of 25 up to 250; the
        // eighth ball starts at 100 again.
        play.GetCommands().Push(
            ShotCommand{ .type = Defines::ShotType::Stroke, .degrees = static_cast<float>(100 + 25 * (ball % 7)) });
        co_await Seconds(1);
        play.GetCommands().Push(RunCommand{});
    }
}

std::string PlayAnOverAt(double framesPerSecond)
{
    TestGame game({ .start = TestGame::Start::Engine, .frameSeconds = 1 / framesPerSecond, .seed = 3 });
    OpenUnattendedMatch(game.GetEngine(), { .overs = 5, .seed = 3 });
    GamePlayController& play  = *GamePlayController::Instance();
    const MatchInfo&    match = *play.GetMatchInfo();
    play.isPlayedByComputer   = false;
    play.ResetGamePlayCycle(false, false, false);

    // In the fixed step the commands fall on the same steps of the match at 30 and at 144 frames
    // per second.
    const RoutineId batting = Scheduler::Get().Start(BatByCommands(), { .segment = Segment::FixedStep });
    EXPECT_TRUE(game.RunUntil([&] { return match.GetInnings().TeamBallsFaced > BallsPerOver; }, 300));
    Scheduler::Get().Stop(batting);
    // Two cards without a run off the bat could match and prove nothing.
    EXPECT_GT(match.GetInnings().TotalRuns, match.GetInnings().Extras) << "the commands were carried out";
    return WriteJson(match.inningsData) + WriteJson(match.userBatsmenStats) + WriteJson(match.opponentBowlerStats);
}
}

TEST(RepeatableMatch, TheSameSeedAndCommandsGiveTheSameCardAtAnyFrameRate)
{
    EXPECT_EQ(PlayAnOverAt(30), PlayAnOverAt(144));
}

// A replay that differs, or that touches the book, logs an error. `./matches --replays yes` is the long form.
TEST(RepeatableMatch, EveryBallPlayedAgainFromItsRecordEndsAsItDidLive)
{
    TestGame game({ .start = TestGame::Start::Engine, .frameSeconds = 0.08 });
    OpenUnattendedMatch(game.GetEngine(), { .overs = 5, .checksReplays = true });
    const GamePlayController& play = *GamePlayController::Instance();
    EXPECT_TRUE(game.RunUntil([&] { return play.GetMatchInfo()->GetInnings().TeamBallsFaced > 2 * BallsPerOver; }, 600));
}

TEST(MatchVisibility, WhatWasHiddenComesBackAsItWasOnceNobodyWantsItHidden)
{
    TestGame game({ .start = TestGame::Start::Engine });
    OpenUnattendedMatch(game.GetEngine(), {});
    const GamePlayController& play       = *GamePlayController::Instance();
    MatchVisibility&          visibility = play.GetVisibility();
    const GameObject&         striker    = *play.GetBatsmanController()->GetOnStrikeBatsmanGameobject();
    const auto countDrawn = [&] { return std::ranges::count_if(striker.GetAllBelow<Drawable>(), &Drawable::GetIsEnabled); };
    // This one must still be off at the end, so the count taken next is the measure, not the
    // number of drawables.
    striker.GetBelow<Drawable>()->SetEnabled(false);  // by somebody else
    const auto drawn = countDrawn();

    GameObject &scene = GameObject::Create("Scene"), &screen = GameObject::Create("Screen");
    visibility.Hide(scene, Sight::ForCutScenes);
    visibility.Hide(screen, Sight::Striker);
    // The screen's request still stands, so the striker stays undrawn although his object is
    // active.
    visibility.Restore(scene);
    EXPECT_EQ(countDrawn(), 0);
    EXPECT_TRUE(striker.GetIsActiveInScene());
    visibility.Restore(screen);
    EXPECT_EQ(countDrawn(), drawn);
    EXPECT_GT(drawn, 0);
}
