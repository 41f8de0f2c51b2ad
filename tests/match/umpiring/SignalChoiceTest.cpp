#include "match/umpiring/SignalChoice.h"

#include "match/gameplay/BallOutcome.h"
#include "match/umpiring/AfterSignals.h"

#include <gtest/gtest.h>

TEST(UmpireSignals, TellAllThatTheBookNeeds)
{
    using enum UmpireSignal;
    using enum BattingStatus;
    struct Case
    {
        const char*               name;
        BallOutcome               ball;
        std::vector<UmpireSignal> signals;
        UmpireType                umpire = UmpireType::kBowlingEnd;
        SignalSituation           situation{};
    };
    const Case cases[] = {
        { "a single", { .isHit = true, .runs = 1 }, {} },
        { "four", { .isHit = true, .runs = 4, .isBoundary = true }, { kBoundary4 } },
        { "six off a no-ball",
          { .isNoBall = true, .isHit = true, .runs = 6, .isBoundary = true },
          { kNoBall, kBoundary6, kFreehit } },
        { "a no-ball in a Test", { .isNoBall = true }, { kNoBall }, {}, { .isTest = true } },
        { "four leg byes", { .isLegBye = true, .runs = 4, .isBoundary = true }, { kLegbye, kBoundary4 } },
        { "four wides", { .isWideBall = true, .runs = 4, .isBoundary = true }, { kWideBall, kBoundary4 } },
        { "a wide that wins", { .isWideBall = true }, {}, {}, { .runsToWin = 1 } },
        { "a bouncer", { .isBouncer = true }, { kWarningBounceBall } },
        { "a bouncer that ends the over", { .isBouncer = true }, {}, {}, { .isLastBallOfOver = true } },
        { "leg before", { .appeal = { .kind = kLBW, .isGivenOut = true } }, { kOut } },
        { "an appeal for nothing", { .appeal = { .kind = kLBW, .isReallyOut = true } }, { kNotOut } },
        { "safe at the keeper's end", { .appeal = { .kind = kRunOutByKeeper } }, { kNotOut }, UmpireType::kSquareLeg },
        { "a close run off a no-ball",
          { .isNoBall = true, .appeal = { .kind = kRunOutByKeeper, .isReferred = true } },
          { kNoBall, kThirdUmpire } },
        { "stumped off a wide",
          { .isWideBall = true, .appeal = { .kind = kStumped, .isGivenOut = true } },
          { kWideBall, kOut },
          UmpireType::kSquareLeg },
        { "dead", { .isDeadBall = true, .isBye = true }, { kDeadBall } },
        { "a no-ball that goes dead", { .isNoBall = true, .isDeadBall = true }, { kNoBall, kDeadBall, kFreehit } },
    };
    for (const Case& c : cases)
    {
        const UmpireCall call = ChooseSignals(c.ball, c.situation);
        EXPECT_EQ(call.signals, c.signals) << c.name;
        EXPECT_EQ(call.umpire, c.umpire) << c.name;
    }
}

TEST(Appeal, IsNoWicketUntilItIsDecided)
{
    using enum BattingStatus;
    struct Case
    {
        const char*   name;
        Appeal        appeal;
        bool          isFreeHit;
        BattingStatus decision;
    };
    const Case cases[] = {
        { "a wrong call stands", { .kind = kLBW, .isGivenOut = true }, false, kLBW },
        { "so does a missed edge", { .kind = kOutEdge, .isReallyOut = true }, false, kNone },
        { "the third umpire sees it", { .kind = kStumped, .isReallyOut = true, .isReferred = true }, false, kStumped },
        { "not stumped off a free hit", { .kind = kStumped, .isGivenOut = true }, true, kNone },
        { "but run out", { .kind = kRunOut, .isGivenOut = true }, true, kRunOut },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        BallOutcome ball;
        RaiseAppeal(ball, c.appeal, c.isFreeHit);
        EXPECT_EQ(ball.outEvent, kNone);
        SettleAppeal(ball);
        EXPECT_EQ(ball.outEvent, c.decision);
    }

    BallOutcome reviewed;
    RaiseAppeal(reviewed, { .kind = kLBW, .isGivenOut = true }, false);
    GiveDecision(reviewed, false);
    SettleAppeal(reviewed);
    EXPECT_EQ(reviewed.outEvent, kNone);
    EXPECT_EQ(ChooseSignalsAfterReview(reviewed).signals, std::vector{ UmpireSignal::kRevokeLastSignalToNotOut });
}

TEST(UmpireSignals, LeadToAReviewAReplayOrTheNextBall)
{
    using enum BattingStatus;
    using Next = AfterSignals::Next;
    struct Case
    {
        const char*           name;
        BallOutcome           ball;
        AfterSignalsSituation situation;
        AfterSignals          after;
    };
    const Appeal legBefore{ .kind = kLBW, .isGivenOut = true, .isReviewable = true };
    const Case   cases[] = {
        { "leg before", { .appeal = legBefore }, { .canBattingSideReview = true }, { Next::BattingReview, false } },
        { "with no review left",
            { .appeal = legBefore },
            { .canBowlingSideReview = true },
            { Next::FallOfWicket, true, true } },
        { "a thin edge not given",
            { .appeal = { .kind = kOutEdge, .isReviewable = true } },
            { .canBowlingSideReview = true },
            { Next::BowlingReview, false } },
        { "a referral", { .appeal = { .kind = kRunOut, .isReferred = true } }, {}, { Next::ThirdUmpire, false, true } },
        { "safe", { .appeal = { .kind = kRunOut } }, {}, {} },
        { "bowled", { .outEvent = kBowled }, {}, { Next::FallOfWicket, true, true } },
        { "four", { .isHit = true, .runs = 4, .isBoundary = true }, {}, { Next::Boundary, true, true } },
        { "four byes", { .runs = 4, .isBoundary = true }, {}, { .showsTransition = true } },
        { "a skipped wide", { .isWideBall = true }, { .isSkipped = true }, {} },
    };
    for (const Case& c : cases)
        EXPECT_EQ(GetAfterSignals(ChooseSignals(c.ball, {}), c.ball.appeal, c.situation), c.after) << c.name;
}
