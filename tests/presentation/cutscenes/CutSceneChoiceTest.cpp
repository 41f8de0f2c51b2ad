#include "presentation/cutscenes/CutSceneChoice.h"

#include "core/defines/Constants.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Presenters.h"
#include "presentation/cutscenes/ManOfTheMatch.h"

#include <gtest/gtest.h>

TEST(CutSceneChoice, EachOccasionGetsItsScenesInTurn)
{
    using Facts                = CutSceneFacts;
    const auto         left    = Defines::BatsmanHand::kLeftHand;
    const BowlerStats  pacer   = { .bowlingHand = Defines::BowlerArm::kRight };
    const BowlerStats  spinner = { .type = Defines::BowlerType::kLegSpin, .bowlingHand = Defines::BowlerArm::kLeft };
    const BowlerStats  legend  = { .ID = Defines::elvaneeID };
    const BallOutcome  caught  = { .outEvent = BattingStatus::kCatchOut };
    const BallOutcome  bowled  = { .outEvent = BattingStatus::kBowled };
    const BatsmanStats century = { .runScored = 104, .celebrationCutScenePlayed = 1 };

    struct Case
    {
        const char*      what;
        SceneCue         cue;
        Facts            facts;
        std::vector<int> scenes;  // when the occasion comes again and again
    };
    const Case cases[] = {
        { "pace", SceneCue::BowlingChange, { .randomiser = 0.8f, .bowler = pacer }, { 6, 5, 6 } },
        { "online by chance alone",
          SceneCue::BowlingChange,
          { .randomiser = 0.8f, .isOnline = true, .bowler = pacer },
          { 6, 6 } },
        { "left-arm spin", SceneCue::BowlingChange, { .bowler = spinner }, { 48, 8, 48 } },
        { "a spell goes on", SceneCue::BowlingChange, { .isInSpell = true }, { 33, 34, 71, 33 } },
        { "back after a rest", SceneCue::BowlingChange, { .bowler = {} }, { 47 } },
        { "catches", SceneCue::Wicket, { .lastBall = caught, .bowler = legend }, { 9, 10, 11, 14, 9 } },
        { "a leg before has no catcher",
          SceneCue::Wicket,
          { .lastBall = { .outEvent = BattingStatus::kLBW }, .bowler = pacer },
          { 16, 17, 18, 14 } },
        { "run out from the deep",
          SceneCue::Wicket,
          { .lastBall = { .outEvent = BattingStatus::kRunOut, .runOutBy = 7 }, .keeperId = 4 },
          { 9 } },
        { "run out by the keeper alone",
          SceneCue::Wicket,
          { .lastBall = { .outEvent = BattingStatus::kRunOutByKeeper, .runOutBy = 4 }, .keeperId = 4 },
          { 15 } },
        { "the legend bowls him", SceneCue::Wicket, { .lastBall = bowled, .bowler = legend }, { 76 } },
        { "given out by a review",
          SceneCue::Wicket,
          { .isAfterReview = true, .lastBall = bowled, .bowler = legend },
          { 15, 15 } },
        { "the last wicket", SceneCue::Wicket, { .isInningsOver = true, .lastBall = bowled }, { -1 } },
        { "a left-hander comes in", SceneCue::BatsmanWalkIn, { .incoming = { .battingHand = left } }, { 72, 40, 63, 72 } },
        { "a fifty that was never shown",
          SceneCue::Runs,
          { .partnershipRuns = 60, .lastStriker = { .runScored = 101 } },
          { 23 } },
        { "a century in a helmet", SceneCue::Runs, { .lastStriker = century }, { 80 } },
        { "a century in a cap", SceneCue::Runs, { .bowler = spinner, .lastStriker = century }, { 26, 27, 26 } },
        { "partnerships", SceneCue::Runs, { .partnershipRuns = 52 }, { 24, 25 } },
        { "the legend goes on to his own page", SceneCue::Presentation, { .isLegendMode = true }, { -1 } },
        { "nothing to mark", SceneCue::Runs, { .partnershipRuns = 52, .partnershipsShown = 1 }, { -1 } },
    };
    for (const Case& c : cases)
    {
        CutSceneChoice   choice;
        std::vector<int> scenes;
        for (std::size_t i = 0; i < c.scenes.size(); ++i)
            scenes.push_back(static_cast<int>(choice.GetFirstScene(c.cue, c.facts)));
        EXPECT_EQ(scenes, c.scenes) << c.what;
    }
}

TEST(CutSceneChoice, FollowUpsLeadToTheEndOfTheirChain)
{
    const BatsmanStats leftHandersCentury{ .battingHand = Defines::BatsmanHand::kLeftHand, .runScored = 100 };
    const std::pair<CutSceneFacts, std::vector<int>> cases[] = {
        { {}, { 0, 1, 2 } },
        { {}, { 9, 12 } },
        { { .dismissed = leftHandersCentury }, { 16, 78 } },
        { { .isRaining = true }, { 59, 55, 29, 56 } },
        { {}, { 55, 29 } },
        { { .isTrophyWon = true }, { 32, 41, 31 } },
    };
    for (const auto& [facts, expected] : cases)
    {
        CutSceneChoice   choice;
        std::vector<int> chain;
        for (auto id = static_cast<CutSceneID>(expected.front()); id != CutSceneID::kNone; id = choice.GetFollowUp(id, facts))
            chain.push_back(static_cast<int>(id));
        EXPECT_EQ(chain, expected);
    }
}

TEST(ManOfTheMatch, ComesFromTheSideThatHasWon)
{
    MatchInfo match;
    match.laws.overs   = 1;
    match.userTeam     = 1;
    match.opponentTeam = 2;
    match.userPlayerDetails.resize(2);
    match.opponentPlayerDetails.resize(1);
    match.userPlayerDetails[0].ID     = 11;
    match.userPlayerDetails[1].ID     = 12;
    match.opponentPlayerDetails[0].ID = 11;  // online, both sides may have him
    match.userBatsmenStats            = { { .ID = 11, .runScored = 30 }, { .ID = 12 } };
    match.userBowlerStats             = { { .ID = 12, .wicketTaken = 2 } };
    match.opponentBatsmenStats        = { { .ID = 11, .runScored = 35 } };
    match.currentInningsIndex         = 1;
    match.inningsData[0]              = { .teamId_Batting = 1, .TotalRuns = 36, .TeamBallsFaced = 6 };
    match.inningsData[1]              = { .teamId_Batting = 2, .TotalRuns = 35, .TeamBallsFaced = 6 };
    // 30 runs count as 2 wickets, and the batsman comes first.
    EXPECT_EQ(getManOfTheMatch(match).player, &match.userPlayerDetails[0]);

    match.userBowlerStats[0].wicketTaken = 3;
    EXPECT_EQ(getManOfTheMatch(match).player, &match.userPlayerDetails[1]);

    // The figures of a tied match count for more than those of its super over.
    MatchInfo tied                  = match;
    tied.inningsData[1].TotalRuns   = 36;
    tied.isSuperOverInProgress      = true;
    tied.currentInningsIndex        = 3;
    tied.userBatsmenStats2ndInnings = { { .ID = 11, .runScored = 12 }, { .ID = 12 } };
    tied.inningsData[2]             = { .teamId_Batting = 2, .TotalRuns = 8, .TeamBallsFaced = 6 };
    tied.inningsData[3]             = { .teamId_Batting = 1, .TotalRuns = 12, .TeamBallsFaced = 5 };
    EXPECT_EQ(getManOfTheMatch(tied).player, &tied.userPlayerDetails[1]);

    match.inningsData[1].TotalRuns = 37;
    EXPECT_EQ(getManOfTheMatch(match).player, &match.opponentPlayerDetails[0]);
}
