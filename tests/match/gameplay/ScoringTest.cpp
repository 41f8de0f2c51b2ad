/*
 * Books single balls in a small ready-made match and checks the figures they leave with the
 * innings, the batsman and the bowler. Most outcomes are rows of a table, played in a first
 * innings or in a chase. If the ball leaves a place empty, the next batsman is brought in before
 * the test looks at who faces. The other tests follow free hits, forced edges and the batting
 * order over several balls.
 */
#include "match/gameplay/Scoring.h"
#include "tests/match/gameplay/SmallMatch.h"

#include <gtest/gtest.h>

namespace
{
// The balls are hit but bring no run, so batsman 1 keeps the strike, and five of them leave the
// mark "0 0 0 0 0 " before the ball under test.
MatchInfo MakeMatchInOver(int ballsOfTheOver)
{
    MatchInfo match = MakeSmallMatch();
    for (int ball = 0; ball < ballsOfTheOver; ++ball)
        ScoreBall(match, { .isHit = true });
    return match;
}
}

TEST(Scoring, EveryBallIsBookedAsTheLawsSay)
{
    using enum BattingStatus;
    struct Expected
    {
        int         total, extras, balls;  // of the side
        int         runs, faced;           // of the batsman who faced it
        int         given, taken;          // of the bowler
        const char* mark;
        // Batsmen 1 and 2 are in at the start, so the next one is 3.
        int         facesNext;  // id; 0: the next batsman
    };
    struct Case
    {
        const char* what;
        BallOutcome ball;
        Expected    expected;
        int         before = 0;  // balls of the over
        int         toWin  = 0;  // runs; 0: it's the first innings
    };
    // Two rules often meet in one row. A single off the last ball swaps the batsmen twice, for the
    // run and for the end of the over, so batsman 1 faces again. Two byes off a no-ball make 3
    // extras, but the bowler is charged only with the 1 for the no-ball, while a wide that runs
    // for four costs him all 5.
    const Case cases[]{
        { "a single", { .isHit = true, .runs = 1 }, { 1, 0, 1, 1, 1, 1, 0, "1 ", 2 } },
        { "a single off the last ball", { .isHit = true, .runs = 1 }, { 1, 0, 6, 1, 6, 1, 0, "0 0 0 0 0 1 ", 1 }, 5 },
        { "five with overthrows", { .isHit = true, .runs = 5 }, { 5, 0, 1, 5, 1, 5, 0, "5 ", 2 } },
        { "four byes", { .isBye = true, .runs = 4 }, { 4, 4, 1, 0, 1, 0, 0, "4 ", 1 } },
        { "a leg bye", { .isLegBye = true, .runs = 1 }, { 1, 1, 1, 0, 1, 0, 0, "1 ", 2 } },
        { "a wide", { .isWideBall = true }, { 1, 1, 0, 0, 0, 1, 0, "Wd ", 1 } },
        { "a wide to the boundary", { .isWideBall = true, .isBye = true, .runs = 4 }, { 5, 5, 0, 0, 0, 5, 0, "Wd4 ", 1 } },
        { "a no-ball hit for four", { .isNoBall = true, .isHit = true, .runs = 4 }, { 5, 1, 0, 4, 1, 5, 0, "Nb4 ", 1 } },
        { "byes off a no-ball", { .isNoBall = true, .isBye = true, .runs = 2 }, { 3, 3, 0, 0, 1, 1, 0, "Nb2 ", 1 } },
        { "a no-ball that went dead", { .isNoBall = true, .isDeadBall = true }, { 1, 1, 0, 0, 1, 1, 0, "Nb ", 1 } },
        { "a dead ball", { .isDeadBall = true, .isHit = true, .runs = 4 }, { 0, 0, 0, 0, 0, 0, 0, "", 1 } },
        { "bowled", { .outEvent = kBowled }, { 0, 0, 1, 0, 1, 0, 1, "W ", 0 } },
        { "caught after they ran",
          { .isHit = true, .runs = 1, .outEvent = kCatchOut, .caughtBy = 105 },
          { 0, 0, 1, 0, 1, 0, 1, "W ", 2 } },
        { "caught as they set off",
          { .isHit = true, .wereRunning = true, .outEvent = kCatchOut },
          { 0, 0, 1, 0, 1, 0, 1, "W ", 0 } },
        { "caught after they crossed",
          { .isHit = true, .wereRunning = true, .hasCrossed = true, .outEvent = kCatchOut },
          { 0, 0, 1, 0, 1, 0, 1, "W ", 2 } },
        { "caught off the last ball", { .isHit = true, .outEvent = kCatchOut }, { 0, 0, 6, 0, 6, 0, 1, "0 0 0 0 0 W ", 2 }, 5 },
        { "stumped off a wide", { .isWideBall = true, .outEvent = kStumped }, { 1, 1, 0, 0, 0, 1, 1, "W ", 0 } },
        { "leg before after a review", { .outEvent = kOutAfterLBWDRS }, { 0, 0, 1, 0, 1, 0, 1, "W ", 0 } },
        { "not out after a review",
          { .isHit = true, .runs = 2, .outEvent = kNotOutAfterEdgeDRS },
          { 2, 0, 1, 2, 1, 2, 0, "2 ", 1 } },
        { "run out on the third, after they crossed",
          { .isHit = true, .runs = 2, .hasCrossed = true, .outEvent = kRunOut, .runOutId = 1 },
          { 2, 0, 1, 2, 1, 2, 0, "2W ", 2 } },
        { "the other one run out before they crossed",
          { .isHit = true, .outEvent = kRunOut, .runOutId = 2 },
          { 0, 0, 1, 0, 1, 0, 0, "W ", 1 } },
        { "run out after the winning run",
          { .isHit = true, .runs = 1, .outEvent = kRunOut, .runOutId = 1 },
          { 1, 0, 1, 1, 1, 1, 0, "1 ", 2 },
          0,
          1 },
        { "run out before it",
          { .isHit = true, .runs = 1, .hasCrossed = true, .outEvent = kRunOut, .runOutId = 1 },
          { 1, 0, 1, 1, 1, 1, 0, "1W ", 0 },
          0,
          2 },
        { "caught after they ran for the win",
          { .isHit = true, .runs = 1, .outEvent = kCatchOut },
          { 0, 0, 1, 0, 1, 0, 1, "W ", 2 },
          0,
          1 },
        { "stumped off the winning wide",
          { .isWideBall = true, .outEvent = kStumped },
          { 1, 1, 0, 0, 0, 1, 0, "Wd ", 1 },
          0,
          1 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        MatchInfo match = MakeMatchInOver(c.before);
        if (c.toWin > 0)
        {
            // The prepared innings moves to index 1, and a finished one that is a run short of
            // toWin takes its place. With toWin 2 the first side made 1, so a single only levels
            // the scores and the run out still counts; with toWin 1 the single wins and the wicket
            // doesn't count.
            match.inningsData[1]      = std::exchange(match.inningsData[0], { .TotalRuns = c.toWin - 1 });
            match.currentInningsIndex = 1;
        }
        ScoreBall(match, c.ball);

        // This has to be read after the exchange, because GetInnings follows currentInningsIndex.
        const InningsData&  innings = match.GetInnings();
        const BatsmanStats& striker = match.userBatsmenStats[0];
        const BowlerStats&  bowler  = match.opponentBowlerStats[0];
        EXPECT_EQ(innings.TotalRuns, c.expected.total);
        EXPECT_EQ(innings.Extras, c.expected.extras);
        EXPECT_EQ(innings.TeamBallsFaced, c.expected.balls);
        EXPECT_EQ(striker.runScored, c.expected.runs);
        EXPECT_EQ(striker.ballFaced, c.expected.faced);
        EXPECT_EQ(bowler.runsGiven, c.expected.given);
        EXPECT_EQ(bowler.wicketTaken, c.expected.taken);
        EXPECT_EQ(innings.RunsInAOver, c.expected.mark);

        // A wicket leaves isBatsmanSelected false until somebody is brought in. A run out after
        // the winning run leaves it true, so nobody comes in and no wicket is expected.
        const bool isOut = !match.isBatsmanSelected;
        if (isOut)
            BringInBatsman(match, GetNextBatsman(match));
        EXPECT_EQ(match.GetStriker()->ID, c.expected.facesNext == 0 ? 3 : c.expected.facesNext);
        EXPECT_EQ(innings.TeamWickets, isOut ? 1 : 0);
        // The entry holds the total when the wicket fell: 2 for the run out on the third run, and
        // -1 if none fell.
        EXPECT_EQ(innings.FallOfWicket[0], isOut ? c.expected.total : -1);
    }
}

TEST(Scoring, OnlyAFairBallUsesUpAFreeHitAndAnOver)
{
    // The over lacks one fair ball. Neither the no-ball nor the wide may complete it, so the
    // bowler stays on until the hit that follows them.
    MatchInfo match = MakeMatchInOver(5);
    ScoreBall(match, { .isNoBall = true });
    EXPECT_TRUE(match.isFreehit);
    ScoreBall(match, { .isWideBall = true });
    EXPECT_TRUE(match.isFreehit);
    EXPECT_TRUE(match.isBowlerSelected);
    ScoreBall(match, { .isHit = true });
    EXPECT_FALSE(match.isFreehit);
    EXPECT_FALSE(match.isBowlerSelected);
    // All six fair balls were scoreless, but the no-ball and the wide cost the bowler a run each,
    // so it's no maiden.
    EXPECT_EQ(match.opponentBowlerStats[0].maidenOver, 0);

    // Under the laws of a Test, a no-ball gives no free hit.
    match.laws.isTest = true;
    ScoreBall(match, { .isNoBall = true });
    EXPECT_FALSE(match.isFreehit);
}

TEST(Scoring, AForcedEdgeIsUsedUpOnlyByAWicket)
{
    MatchInfo          match   = MakeSmallMatch();
    const InningsData& innings = match.GetInnings();
    ScoreBall(match, { .isHit = true, .isForcedEdge = true });
    // The two counters are added up, so it doesn't matter to the test which of them a forced edge
    // raises.
    EXPECT_EQ(innings.compellEdgeWicets + innings.compellEdgeWicets_spin, 0);
    ScoreBall(match, { .isHit = true, .isForcedEdge = true, .outEvent = BattingStatus::kOutEdge });
    EXPECT_EQ(innings.compellEdgeWicets + innings.compellEdgeWicets_spin, 1);
}

TEST(Scoring, WhoeverIsSentInEarlierMovesTheOthersBack)
{
    MatchInfo match = MakeSmallMatch();
    ScoreBall(match, { .outEvent = BattingStatus::kBowled });
    BringInBatsman(match, 5);
    // Batsman 5 takes place 2, and those from places 2 to 4 move back by one. From place 6 on
    // nothing changes. These numbers are indices into the stats, which start at 0, not ids.
    EXPECT_EQ(match.userteamBattingOrder, (BattingOrder{ 0, 1, 5, 2, 3, 4, 6, 7, 8, 9, 10 }));
    EXPECT_EQ(match.userBatsmenStats[5].battingOrder, 2);
    BringInBatsman(match, 0);  // batsman 0 is out
    // The call for a batsman who is out must change nothing: batsman 5 holds place 2, so the one
    // after him, batsman 2, is still next.
    EXPECT_EQ(GetNextBatsman(match), 2);
}
