#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "tests/BakedResources.h"
#include "tools/matches/UnattendedMatch.h"

#include <gtest/gtest.h>

namespace
{
// Swings at every ball and calls for a run, always at the same steps of it.
Routine BatByCommands()
{
    GamePlayController& play = *GamePlayController::Instance();
    for (int ball = 0;; ++ball)
    {
        while (play.GetBallController()->GetIsBallReleased())
            co_await NextPass();
        while (!play.GetBallController()->GetIsBallReleased() || play.GetBallController()->GetPosition().z < 0)
        {
            co_await NextPass();
        }
        play.GetCommands().Push(
            ShotCommand{ .type = Defines::ShotType::Stroke, .degrees = static_cast<float>(100 + 25 * (ball % 7)) });
        co_await Seconds(1);
        play.GetCommands().Push(RunCommand{});
    }
}

std::string PlayAnOverAt(double framesPerSecond)
{
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetBakedResources() }, .dataFolder = folder.GetPath(), .seed = 3 });
    OpenUnattendedMatch(engine, { .overs = 5, .seed = 3 });
    GamePlayController& play  = *GamePlayController::Instance();
    const MatchInfo&    match = *play.GetMatchInfo();
    play.isPlayedByComputer   = false;
    play.ResetGamePlayCycle(false, false, false);

    const RoutineId batting = Scheduler::Get().Start(BatByCommands(), { .segment = Segment::FixedStep });
    while (match.GetInnings().TeamBallsFaced <= BallsPerOver && Clock::Get().GetRealSeconds() < 300)
        engine.RunFrame(1 / framesPerSecond);
    Scheduler::Get().Stop(batting);
    EXPECT_GT(match.GetInnings().TotalRuns, match.GetInnings().Extras) << "the commands were carried out";
    return WriteJson(match.inningsData) + WriteJson(match.userBatsmenStats) + WriteJson(match.opponentBowlerStats);
}
}

TEST(RepeatableMatch, TheSameSeedAndCommandsGiveTheSameCardAtAnyFrameRate)
{
    EXPECT_EQ(PlayAnOverAt(30), PlayAnOverAt(144));
}
