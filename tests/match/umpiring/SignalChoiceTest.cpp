#include "match/umpiring/SignalChoice.h"

#include "match/gameplay/BallOutcome.h"

#include <gtest/gtest.h>

TEST(UmpireSignals, TellAllThatTheBookNeeds)
{
    using enum UmpireSignal;
    struct Case
    {
        const char*               name;
        BallOutcome               ball;
        std::vector<UmpireSignal> signals;
    };
    const Case cases[] = {
        { "a single", { .isHit = true, .runs = 1 }, {} },
        { "four", { .isHit = true, .runs = 4, .isBoundary = true }, { kBoundary4 } },
        { "six off a no-ball",
          { .isNoBall = true, .isHit = true, .runs = 6, .isBoundary = true },
          { kNoBall, kBoundary6, kFreehit } },
        { "four leg byes", { .isLegBye = true, .runs = 4, .isBoundary = true }, { kLegbye, kBoundary4 } },
        { "four wides", { .isWideBall = true, .runs = 4, .isBoundary = true }, { kWideBall, kBoundary4 } },
        { "leg before", { .outEvent = BattingStatus::kLBW }, { kOut } },
        { "an appeal for nothing", { .outEvent = BattingStatus::kNotOutLBW }, { kNotOut } },
        { "dead", { .isDeadBall = true, .isBye = true }, { kDeadBall } },
    };
    for (const Case& c : cases)
        EXPECT_EQ(ChooseSignals(c.ball, false), c.signals) << c.name;
}
