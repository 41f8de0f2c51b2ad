/*
 * Plays simulated matches and checks that the separately kept statistics agree with the score
 * card, also after resuming, restarting and losing the saved statistics. The fixture opens a scene
 * with only StatsManager and GamePlayController, then drives it through the match flow. Restart
 * ends that run, so OpenScene has to follow before the two pointers are used again. Two plain
 * tests at the end cover the over totals and the drawn path of a shot without a scene.
 */
#include "core/defines/GameEntryPrefs.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSave.h"
#include "match/statistics/BallTracks.h"
#include "match/statistics/StatsManager.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
// A match scene without players.
class Statistics : public GameTest
{
protected:
    void BeginMatch(bool isTest)
    {
        GameManager& game = GetManager();
        game.SetMatchType(isTest ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
        game.SetMatchEntry({ .userTeam      = 0,
                             .opponentTeam  = 1,
                             .matchSettings = MatchSettings{ .overs = isTest ? 90 : 20 },
                             .isUserBatting = true });
        // Resuming calls OpenScene without setting the entry again, so teams and overs have to be
        // saved here.
        game.SaveGameEntryPrefs();
        OpenScene();
    }

    // The tables depend on the match type, which has to be chosen before this call. The components
    // get a few frames to start before they are told that the stadium is loaded, and a few more to
    // act on it.
    void OpenScene()
    {
        EXPECT_TRUE(GameDataReader::Instance().LoadDataBasedOnMatchType());
        GameObject& object = GameObject::Create("Play");
        statistics         = &object.Add<StatsManager>();
        play               = &object.Add<GamePlayController>();
        RunFrames(3);
        play->OnStadiumLoaded();
        RunFrames(3);
    }

    void AutoPlay(SimulationType type)
    {
        play->GetFlow().Simulate(type);
        RunFrames(3);
    }

    // Goes through the innings up to the current one and adds up the same runs in different ways.
    // Partnerships must give the team total, extras included, while the wagon wheel must give what
    // each batsman scored himself. Pass false when partnerships can't be expected to be complete.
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
            // The value for the last over is compared with the whole total, so it is a running sum
            // and not the runs of that over alone.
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

    StatsManager*       statistics = nullptr;
    GamePlayController* play       = nullptr;
};
}

TEST_F(Statistics, AddUpToTheScoreCardAfterAutoPlayResumingAndARestart)
{
    for (const bool isTest : { false, true })
    {
        SCOPED_TRACE(isTest ? "Test" : "20 overs");
        Restart();
        BeginMatch(isTest);
        // A wide gives 1 run and the hit gives 3, which makes the 4 asserted below. The wide
        // matters because it adds to the team's total but to no batsman's runs.
        for (const BallOutcome& ball : { BallOutcome{ .isWideBall = true }, BallOutcome{ .isHit = true, .runs = 3 } })
        {
            play->GetBallOutcome() = ball;
            play->ResetGamePlayCycle(true, true, false);
            RunFrames(3);
        }
        ASSERT_EQ(play->GetMatchInfo()->GetInnings().TotalRuns, 4);
        AutoPlay(SimulationType::SIMULATE_TEN_OVERS);
        ExpectItAddsUp();
        // The text is kept because the Restart below ends the run that holds the shots; after
        // resuming, the loaded shots must give the same text.
        const std::string shots = WriteJson(statistics->GetWagonWheel(0));

        Restart();
        GetManager().SetMatchType(isTest ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
        OpenScene();
        ASSERT_EQ(WriteJson(statistics->GetWagonWheel(0)), shots);
        // Finishing the innings and then playing five more overs takes the match past a change of
        // innings.
        AutoPlay(isTest ? SimulationType::SIMULATE_FULL_INNINGS_TEST : SimulationType::SIMULATE_FULL_INNINGS);
        AutoPlay(SimulationType::SIMULATE_FIVE_OVERS);
        ExpectItAddsUp();
        // Statistics left over from before the restart would no longer match the fresh score card.
        play->RestartMatch();
        RunFrames(3);
        ExpectItAddsUp();
    }
}

TEST_F(Statistics, AreMadeUpForAMatchThatHasNone)
{
    BeginMatch(false);
    AutoPlay(SimulationType::SIMULATE_TEN_OVERS);
    // Only the statistics go, while the saved match stays, so the score card has to be the source
    // for new ones.
    GamePrefsManager::Instance().Delete<StatisticsPrefs>(GetMatchDocument());
    Restart();
    OpenScene();
    // Without runs the sums below would agree trivially as 0 = 0.
    EXPECT_GT(play->GetMatchInfo()->GetInnings().TotalRuns, 0);
    ExpectItAddsUp(false);
}

TEST(Manhattan, AWideBelongsToTheOverThatItOpens)
{
    MatchInfo         match;
    _Stats_Pref_Test_ document;
    InningsStatistics innings = InningsStatistics::Of(document, 0);
    // The totals are running ones. Over 0 ends at 5; the wide makes it 6 in over 1, and the next
    // entry for over 1 replaces that with 10. The over therefore has 10 - 5 = 5 runs, and not the
    // 4 that came after the wide.
    for (const auto& [over, total] : { std::pair(0, 5), std::pair(1, 6), std::pair(1, 10) })
    {
        match.GetInnings().TotalRuns = total;
        innings.setManhattanData({ .match = match, .over = over });
    }
    ASSERT_EQ(innings.manhattan.size(), 2u);
    EXPECT_EQ(innings.manhattan[1].runsScored, 5);
}

TEST(BallTracks, ASquareCutIsDrawnToItsFielderOrToTheRope)
{
    // The ball leaves towards negative x, and a fielder meets it at x = -35. As a boundary the
    // same shot must ignore that point and run on to about -81.
    WagonWheelData cut{ .runsScored                 = 1,
                        .ballInitialPosition        = { 0, 0.8f, 9 },
                        .ballInitialVelocity        = { -40, 3, 0 },
                        .ballFilderInteractionPoint = { -35, 0, 9 } };
    EXPECT_NEAR(TraceShot(cut).back().x, -35, 2.5f);
    cut.isBoundary = true;
    EXPECT_NEAR(TraceShot(cut).back().x, -81, 2.5f);
}
