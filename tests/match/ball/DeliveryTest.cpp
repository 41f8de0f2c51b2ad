/*
 * Checks how a bowled ball travels from the hand through its bounce to the batsman, for made-up
 * rows of the bowling table. A Delivery is built from a row and the bowler's effort, then aimed,
 * and only then asked for places and velocities by time or by distance down the pitch. Distances
 * are z values that grow towards the batsman, so a larger length means a fuller ball. The tests
 * cover the pitching spot, sideways movement, naming, the values used after the bounce, and
 * height.
 */
#include "match/ball/Delivery.h"
#include "data/tables/BowlingTables.h"
#include "match/ball/DeliveryKind.h"
#include "match/batting/Crease.h"

#include <gtest/gtest.h>

using enum Defines::BowlingDeliveryType;

namespace
{
constexpr Vector3 Hand{ -0.4f, 2.15f, -8.7f };
constexpr float   Batsman = 8.8f;

BowlerDeliveryConfigurationKV MakeRow(Defines::BowlingDeliveryType type, float swings = 0, float turns = 0)
{
    // Relies on the order of the enum: types listed before kOffSpin get fast speeds, so moving one
    // across it changes the rows made here.
    const bool                    isFast = type < kOffSpin;
    BowlerDeliveryConfigurationKV row;
    row.deliveryType                  = type;
    row.minSpeed                      = isFast ? 110.0f : 75.0f;
    row.maxSpeed                      = isFast ? 150.0f : 95.0f;
    row.maxSwingOrSpin                = 10.2f;
    // Swing acts as a sideways acceleration in the air, while turn takes effect only after the
    // bounce.
    row.acceleration                  = { swings, -9.81f, 0 };
    row.horizontalDragPostBounce      = turns;
    row.bounceFactor                  = 2.5f;
    row.speedIncreaseFactorPostBounce = 0.95f;
    return row;
}

// Differences that players wouldn't notice count as 0.
int GetSide(float metres)
{
    return std::abs(metres) < 0.01f ? 0 : metres > 0 ? 1 : -1;
}

// Aim has to come before any question about the flight, because it supplies both the start and the
// pitching spot.
Delivery Bowl(const BowlerDeliveryConfigurationKV& row, Vector3 pitch, const BowlingEffort& effort = {})
{
    Delivery delivery(row, effort);
    delivery.Aim(Hand, pitch);
    return delivery;
}
}

TEST(Delivery, PitchesWhereItIsAimedAtEverySpeed)
{
    for (const auto& row : { MakeRow(kStraight), MakeRow(kOutSwinger, -9), MakeRow(kSlow), MakeRow(kLegSpin, 0, -0.85f) })
        for (float bar = 0; bar <= 1; bar += 0.25f)
            for (const float length : { 8.4f, 4.0f, -1.0f })
            {
                const Vector3  aim(0.1f, 0, length);
                const Delivery ball    = Bowl(row, aim, { .speedBar = bar });
                const Vector3  pitched = ball.GetPlace(ball.GetSecondsToPitch());
                // The place is the ball's centre, which is one radius above the ground when it
                // touches.
                EXPECT_LT(glm::distance(pitched, aim + Up * BallRadius), 0.001f) << ball.speedKmh << " km/h to " << length;
                // At the moment of pitching the velocity is already that of the rebound, so it
                // points up.
                EXPECT_GT(ball.GetVelocity(ball.GetSecondsToPitch()).y, 0);
            }
}

// Seen from the bowler's end, a right-hander's leg side is on the right, and left-arm bowlers do everything the other way round.
TEST(Delivery, SwingsAndTurnsAsItsNameSays)
{
    struct Case
    {
        const char*                   name;
        BowlerDeliveryConfigurationKV row;
        int                           inTheAir, offThePitch;  // 1: to the leg side
    };
    const Case cases[] = {
        { "straight", MakeRow(kStraight), 0, 0 },           { "out-swinger", MakeRow(kOutSwinger, -9), -1, -1 },
        { "in-swinger", MakeRow(kInSwinger, 9), 1, 1 },     { "leg break", MakeRow(kLegSpin, 0, -0.85f), 0, -1 },
        { "off break", MakeRow(kOffSpin, 0, 0.75f), 0, 1 }, { "drifter", MakeRow(kDrifter, -12), -1, 1 },
    };
    // Starting and pitching at the same x leaves no sideways travel from the aim, so any offset
    // found below comes from swing or turn.
    const Vector3 pitch(Hand.x, 0, 5);  // straight down the pitch
    for (const Case& c : cases)
        for (const bool isLeftArm : { false, true })
        {
            SCOPED_TRACE(std::string(c.name) + (isLeftArm ? ", left arm" : ""));
            const Delivery ball = Bowl(c.row, pitch, { .movement = 0.8f, .isLeftArm = isLeftArm });
            // Turning the sign for left-arm bowlers lets one expected value serve both arms.
            const float    side = isLeftArm ? -1.0f : 1.0f;
            // A ball that curves to the leg side first moves to the other side.
            const float    bulge = (Hand.x - ball.GetPlace(ball.GetSecondsToPitch() / 2).x) * side;
            const float    moves = (ball.GetPlaceAt(Batsman).x - pitch.x) * side;
            EXPECT_EQ(GetSide(bulge), c.inTheAir) << bulge;
            EXPECT_EQ(GetSide(moves), c.offThePitch) << moves;
        }
}

TEST(Delivery, WhatIsCalledAnOutSwingerLeavesTheBatsman)
{
    const Vector3 pitch(Hand.x, 0, 5);
    for (const auto& row : { MakeRow(kOutSwinger, -9), MakeRow(kInSwinger, 9) })
        for (const bool isLeftArm : { false, true })
            for (const auto striker : { Defines::BatsmanHand::kRightHand, Defines::BatsmanHand::kLeftHand })
            {
                const Delivery ball  = Bowl(row, pitch, { .isLeftArm = isLeftArm });
                // A right-arm out-swinger moves to negative x. For a left-hander that is the leg
                // side, so toLeg is positive and the ball must be called an in-swinger to him.
                const float    toLeg = (ball.GetPlaceAt(Batsman).x - pitch.x) * GetLegSign(striker);
                EXPECT_EQ(GetDeliveryForStriker(row.deliveryType, isLeftArm, striker), toLeg > 0 ? kInSwinger : kOutSwinger)
                    << toLeg;
            }
}

TEST(Delivery, ObeysItsRowAfterTheBounce)
{
    const Vector3 pitch(Hand.x, 0, 4);
    const auto    atBatsman = [&](const auto& row) { return Bowl(row, pitch).GetPlaceAt(Batsman); };

    // heavy is copied before drifting gets its drag, so each differs from the plain row in its own
    // way only.
    auto drifting = MakeRow(kTopSpinOff), heavy = drifting;
    drifting.airDragFactor     = 125;
    drifting.airDragPostBounce = { 0, 0.1f, 0 };
    heavy.acceleration.y       = -20;
    EXPECT_GT(atBatsman(drifting).x, atBatsman(MakeRow(kTopSpinOff)).x + 0.03f);
    EXPECT_LT(atBatsman(heavy).y, atBatsman(MakeRow(kTopSpinOff)).y - 0.1f);

    // A swinger comes off the pitch at 100 km/h, and the time to the batsman knows it.
    const Delivery swinger = Bowl(MakeRow(kOutSwinger, -9), pitch);
    // 100 km/h divided by 3.6 is 27.78 m/s.
    EXPECT_NEAR(swinger.GetVelocity(swinger.GetSecondsTo(Batsman)).z, 27.78f, 0.01f);
    // Place and time must use the same speed after the bounce, or the ball would not be at the
    // batsman at the time given for him.
    EXPECT_NEAR(swinger.GetPlaceAt(Batsman).z, Batsman, 0.001f);
}

TEST(Delivery, ComesUpByItsLength)
{
    const auto      row       = MakeRow(kStraight);
    const auto      getHeight = [&](float length) { return Bowl(row, { 0, 0, length }).GetPlaceAt(Batsman).y; };
    constexpr float Stumps = 0.71f, Knee = 0.5f, Head = 1.6f;
    // Pitching at 8.4 leaves only 0.4 m to the batsman at 8.8, so the ball has hardly risen; the
    // shorter the length, the higher it gets, until -0.5 takes it over his head.
    EXPECT_LT(getHeight(8.4f), 0.2f);
    EXPECT_LT(getHeight(6), Knee);
    EXPECT_GT(getHeight(4), Knee);
    EXPECT_LT(getHeight(4), 2 * Knee);
    EXPECT_GT(getHeight(-0.5f), Head);

    // A full toss is still falling when it comes to the bat.
    const Delivery toss = Bowl(row, { 0, 0, 12 });
    // The aim of 12 lies behind the batsman at 8.8, so he meets the ball before it would pitch.
    EXPECT_GT(toss.GetSecondsToPitch(), toss.GetSecondsTo(Batsman));
    EXPECT_LT(toss.GetVelocity(toss.GetSecondsTo(Batsman)).y, 0);
    EXPECT_GT(toss.GetPlaceAt(Batsman).y, 0.3f);
    // At 10.06, the line of the stumps, the toss must have dropped below their top.
    EXPECT_LT(toss.GetPlaceAt(10.06f).y, Stumps);
}
