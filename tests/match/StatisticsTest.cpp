#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "match/statistics/BallTracks.h"
#include "match/statistics/StatsManager.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
// A run of the game with a match scene in which nobody stands: a new match, or the one that was saved.
struct StatisticsRun
{
    StatisticsRun(const std::filesystem::path& folder, bool isTest, bool isNew)
        : engine({ .resourceFolders = { GetBakedResources() }, .dataFolder = folder, .frameSeconds = 0.016 })
    {
        GameManager::_IsInitialized = false;
        GameManager& game           = GameObject::Create("Manager").Add<GameManager>();
        engine.RunFrame();
        if (isNew)
        {
            game.SetMatchType(isTest ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
            game.matchSettings = MatchSettings{ .overs = isTest ? 90 : 20 };
            game.userTeam      = 0;
            game.opponentTeam  = 1;
            game.isUserBatting = true;
        }
        EXPECT_TRUE(GameDataReader::Instance().LoadData() && GameDataReader::Instance().LoadDataBasedOnMatchType());
        GameObject& object = GameObject::Create("Play");
        statistics         = &object.Add<StatsManager>();
        play               = &object.Add<GamePlayController>();
        Settle();
        play->OnStadiumLoaded();
        Settle();
    }

    void Settle()
    {
        for (int frame = 0; frame < 5; ++frame)
            engine.RunFrame();
    }

    void AutoPlay(SimulationType type)
    {
        play->GetFlow().Simulate(type);
        Settle();
    }

    void ExpectItAddsUp(bool hasAllPartnerships = true) const
    {
        const MatchInfo& match = *play->GetMatchInfo();
        for (int innings = 0; innings <= match.currentInningsIndex; ++innings)
        {
            const InningsData& book    = match.inningsData[static_cast<std::size_t>(innings)];
            int                wickets = 0, together = 0;
            for (const ManhattanData& over : statistics->GetManhattan(innings))
                wickets += over.WicketsFallen;
            for (const partnerShipData& pair : statistics->GetPartnerships(innings))
                together += pair.partnershipRuns;
            EXPECT_EQ(statistics->getRunsPerOver(GetOverNo(book.TeamBallsFaced), innings), book.TotalRuns);
            EXPECT_EQ(wickets, book.TeamWickets);
            EXPECT_TRUE(!hasAllPartnerships || together == book.TotalRuns) << together << " of " << book.TotalRuns;

            for (const BatsmanStats& batsman : match.GetBatsmen(innings))
            {
                int runs = 0;
                for (const WagonWheelData& shot : statistics->GetWagonWheel(innings))
                    runs += shot.battingPlayerID == batsman.ID ? shot.runsScored : 0;
                EXPECT_EQ(runs, batsman.runScored);
            }
        }
    }

    Engine              engine;
    StatsManager*       statistics = nullptr;
    GamePlayController* play       = nullptr;
};
}

TEST(Statistics, AddUpToTheScoreCardAfterAutoPlayResumingAndARestart)
{
    for (const bool isTest : { false, true })
    {
        SCOPED_TRACE(isTest ? "Test" : "20 overs");
        const TemporaryFolder folder;
        std::string           shots;
        {
            StatisticsRun run(folder.GetPath(), isTest, true);
            for (const BallOutcome& ball : { BallOutcome{ .isWideBall = true }, BallOutcome{ .isHit = true, .runs = 3 } })
            {
                run.play->GetBallOutcome() = ball;
                run.play->ResetGamePlayCycle(true, true, false);
                run.Settle();
            }
            ASSERT_EQ(run.play->GetMatchInfo()->GetInnings().TotalRuns, 4);
            run.AutoPlay(SimulationType::SIMULATE_TEN_OVERS);
            run.ExpectItAddsUp();
            shots = WriteJson(run.statistics->GetWagonWheel(0));
        }

        StatisticsRun run(folder.GetPath(), isTest, false);
        EXPECT_EQ(WriteJson(run.statistics->GetWagonWheel(0)), shots);
        run.AutoPlay(isTest ? SimulationType::SIMULATE_FULL_INNINGS_TEST : SimulationType::SIMULATE_FULL_INNINGS);
        run.AutoPlay(SimulationType::SIMULATE_FIVE_OVERS);
        run.ExpectItAddsUp();
        run.play->RestartMatch();
        run.Settle();
        run.ExpectItAddsUp();
    }
}

TEST(Statistics, AreMadeUpForAMatchThatHasNone)
{
    const TemporaryFolder folder;
    {
        StatisticsRun run(folder.GetPath(), false, true);
        run.AutoPlay(SimulationType::SIMULATE_TEN_OVERS);
        GamePrefsManager::Instance().Delete<StatisticsPrefs>(GetMatchDocument());
    }
    const StatisticsRun run(folder.GetPath(), false, false);
    EXPECT_GT(run.play->GetMatchInfo()->GetInnings().TotalRuns, 0);
    run.ExpectItAddsUp(false);
}

TEST(BallTracks, ASquareCutIsDrawnToItsFielderOrToTheRope)
{
    WagonWheelData cut{ .runsScored                 = 1,
                        .ballInitialPosition        = { 0, 0.8f, 9 },
                        .ballInitialVelocity        = { -40, 3, 0 },
                        .ballFilderInteractionPoint = { -35, 0, 9 } };
    EXPECT_NEAR(TraceShot(cut).back().x, -35, 2.5f);
    cut.isBoundary = true;
    EXPECT_NEAR(TraceShot(cut).back().x, -81, 2.5f);
}
