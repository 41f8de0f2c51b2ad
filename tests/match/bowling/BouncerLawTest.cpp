#include "match/bowling/BouncerLaw.h"

#include "core/defines/MatchLaws.h"
#include "match/gameplay/BallOutcome.h"

#include <gtest/gtest.h>

TEST(BouncerLaw, OneTooManyIsANoBall)
{
    struct Case
    {
        MatchLaws laws;
        int       allowed;
    };
    const Case cases[] = {
        { { .overs = 20 }, 1 },
        { { .overs = 21 }, 2 },
        { { .isTest = true, .overs = 10 }, 2 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.laws.overs);
        for (int bouncer = 1; bouncer <= 3; ++bouncer)
        {
            BallOutcome ball;
            CallBouncer(ball, bouncer - 1, GetMaxBouncers(c.laws));
            EXPECT_EQ(ball.isNoBall, bouncer > c.allowed);
            EXPECT_EQ(ball.isBouncer, bouncer <= c.allowed);
        }
    }
}
