/*
 * Checks the predicted flight of a hit ball, the flight of a fielder's throw, and the choice of
 * where to throw. A path is predicted once from a place and a velocity, and then asked for its
 * points, bounces, boundary crossing or the state at a given time. Throws are instead built from
 * both ends and a type, and must arrive exactly at their target. Lengths are in metres, and z runs
 * along the pitch from the bowler's stumps at -10.06 to the keeper's at 10.06.
 */
#include "match/ball/BallPath.h"

#include "core/defines/Constants.h"
#include "match/ball/BallThrow.h"

#include <gtest/gtest.h>

namespace
{
constexpr DoubleVector3 Bat{ 0.2, 0.6, 8.2 };

// Zero degrees points along +z, 90 along +x and 180 back past the bowler. Hit(31, 2, 240) gives
// about x = -26.8, y = 1.1, z = -15.5.
DoubleVector3 Hit(double speed, double degreesUp, double degrees)
{
    const double up = glm::radians(degreesUp), turn = glm::radians(degrees);
    return DoubleVector3(std::cos(up) * std::sin(turn), std::sin(up), std::cos(up) * std::cos(turn)) * speed;
}
}

TEST(BallPath, FoursBounceAndSixesDoNot)
{
    struct Case
    {
        const char*   shot;
        DoubleVector3 velocity;
        int           runs;
    };
    const Case cases[] = {
        { "defended", Hit(8, 0, 180), 0 },
        { "driven", Hit(31, 2, 240), 4 },
        { "lofted into the stand", Hit(35, 38, 180), 6 },
        { "lofted, and bounces over the rope", Hit(28, 40, 200), 4 },
        { "lofted, and bounces over the boards", Hit(34, 30, 180), 4 },
        { "skied", Hit(20, 75, 90), 0 },
    };
    // One path serves all cases, so Predict must leave nothing of the shot before it, such as an
    // old boundary crossing.
    BallPath path;
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.shot);
        path.Predict(Bat, c.velocity);
        EXPECT_EQ(path.GetBoundaryRuns(), c.runs);
        EXPECT_EQ(path.GetBoundaryCrossing() != nullptr, c.runs > 0);
        if (c.runs == 6)
        {
            // A six is called while the ball is still in the air, so the call has to come before
            // the first bounce.
            EXPECT_LT(path.GetSecondsToBoundaryCall(), path.GetFirstBounce()->time);
        }
        // Points are centres of the ball, which can't sink below one radius; the tiny allowance is
        // for rounding.
        for (const SimulatedBallData& point : path.GetPoints())
            ASSERT_GE(point.pos.y, BallPathRules().radius - 1e-9);
        EXPECT_LT(path.GetPoints().back().pos.y, 0.2) << "It hangs in the air.";
    }
}

// Fielders run to places of the prediction, while slow motion lets the ball come there in other steps.
TEST(BallPath, TheBallFliesAsPredictedAtEveryLengthOfStep)
{
    BallPath path;
    path.Predict(Bat, Hit(27, 30, 130));
    // Multiplying the index by the step keeps rounding errors from piling up over the 6 seconds.
    for (const double step : { 0.008, 0.0068, 0.0012 })
        for (int i = 0; i * step < 6; ++i)
        {
            const SimulatedBallData flown = path.GetAt(i * step);
            const auto              near  = static_cast<std::size_t>(std::lround(i * step / BallPath::StepSeconds));
            const auto&             point = path.GetPoints()[near];
            // A time between two predicted points is compared with a straight line from the nearer
            // one, at most half a step away.
            const DoubleVector3 ideal = point.pos + point.vel * (i * step - static_cast<double>(near) * BallPath::StepSeconds);
            // Close to the ground a bounce may lie between the point and the time asked for, where
            // a straight line is wrong, so 15 cm are allowed instead of 1 cm.
            ASSERT_LT(glm::distance(flown.pos, ideal), point.pos.y > 0.3 ? 0.01 : 0.15) << i * step;
        }
}

TEST(BallThrow, ArrivesWhereItIsAimed)
{
    const Vector3 deep(-60, 1.6f, 20), stumps(0, 0.2f, 10.06f), hands(0, 0.96f, 10.78f);
    for (const ThrowType type : { ThrowType::kDirectThrowAtKeeperStump, ThrowType::kDirectThrowAtKeeperHands,
                                  ThrowType::kDirectThrowAtKeeperHands_OneBounce })
    {
        const Vector3   target = type == ThrowType::kDirectThrowAtKeeperStump ? stumps : hands;
        const BallThrow ball(deep, target, type, true);
        float           lowest = 9;
        for (float seconds = 0; seconds < ball.GetSeconds() * 0.98f; seconds += 0.002f)
            lowest = std::min(lowest, ball.GetPlace(seconds).y);
        EXPECT_LT(glm::distance(ball.GetPlace(ball.GetSeconds()), target), 0.001f);
        // The targets are 0.2 m high or more, so a height under 0.1 m before arrival can only come
        // from a bounce.
        EXPECT_EQ(lowest < 0.1f, type == ThrowType::kDirectThrowAtKeeperHands_OneBounce);
        EXPECT_LT(ball.GetSeconds(), 4);
        // With true as the last argument, throws to the hands take less time, but a throw at the
        // stumps must not get quicker.
        EXPECT_EQ(ball.GetSeconds() < BallThrow(deep, target, type, false).GetSeconds(),
                  type != ThrowType::kDirectThrowAtKeeperStump);
    }
}

TEST(BallThrow, GoesWhereItIsOfUse)
{
    const ThrowChoices ready{ .keeperStumps = { 0, 0.2f, 10.06f },
                              .bowlerStumps = { 0, 0.2f, -10.06f },
                              .bowlerHands  = Vector3(0, 1, -10.8f),
                              .keeperHands  = Vector3(0, 1, 10.8f) };
    struct Case
    {
        const char* name;
        Vector3     from;
        bool        isKeeperReady, areRunning;
        ThrowType   type;
    };
    // From (15, 1, -8) the bowler's stumps are about 15 m away and the keeper's about 23 m, so the
    // run-out goes to the bowler's end. With nobody running, the throw goes to hands instead of
    // stumps.
    const Case cases[] = {
        { "a run-out at the nearer end", { 15, 1, -8 }, true, true, ThrowType::kDirectThrowAtBowlerStump },
        { "nobody runs", { 15, 1, 8 }, true, false, ThrowType::kDirectThrowAtKeeperHands },
        { "from the deep", { -50, 1, 30 }, true, true, ThrowType::kDirectThrowAtKeeperHands_OneBounce },
        { "the keeper is away", { -50, 1, 30 }, false, true, ThrowType::kDirectThrowAtBowlerHands_OneBounce },
    };
    for (const Case& c : cases)
    {
        ThrowChoices choices = ready;
        choices.areRunning   = c.areRunning;
        // Empty hands mean that nobody is there to catch, which rules out that end for a catch.
        if (!c.isKeeperReady)
            choices.keeperHands.reset();
        EXPECT_EQ(ChooseThrow(c.from, choices).throwType, c.type) << c.name;
    }

    // A batsman who stands in the way is spared if the other end is free.
    constexpr Vector3 From{ 10.5f, 1, -1.8f };
    // He stands exactly on the line to the bowler's hands: five sixths of the way from x = 10.5 to
    // 0 is x = 1.75, and from z = -1.8 to -10.8 it is z = -9.3.
    const Vector3     nonStriker[]{ { 1.75f, 0, -9.3f } };
    ThrowChoices      choices = ready;
    EXPECT_EQ(ChooseThrow(From, choices).throwType, ThrowType::kDirectThrowAtBowlerHands);
    choices.bystanders = nonStriker;
    EXPECT_EQ(ChooseThrow(From, choices).throwType, ThrowType::kDirectThrowAtKeeperHands);
}
