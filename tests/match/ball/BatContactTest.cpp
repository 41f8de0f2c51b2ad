/*
 * Checks the rules that turn a meeting of bat and ball into a timing, a velocity or an edge, and
 * the laws for leg before and wides. The functions work on plain numbers, so no engine or scene is
 * needed. Positive x is the leg side of a right-hander and the off side of a left-hander, which is
 * why many cases are repeated with the sign turned.
 */
#include "match/ball/BatContact.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "match/ball/BallLaws.h"

#include <gtest/gtest.h>

using Defines::BatsmanHand;

TEST(BatContact, TimingSaysWhatBecomesOfAShot)
{
    // The zones add up to 100 and share a window of twice halfSeconds, here 0.4 s. Perfect takes
    // 22 %, or 0.044 s to each side, so 0.04 is still perfect; the next zone reaches to 0.12, so
    // 0.1 lies in it and 0.15 beyond. Positive seconds are early, and -1, far outside the window,
    // still counts as late.
    const TimingMeter_ML zones{ .Early = 20, .EarlyPerfect = 19, .Perfect = 22, .LatePerfect = 19, .Late = 20 };
    struct Case
    {
        float      seconds;
        ShotTiming timing;
    };
    const Case cases[] = {
        { 0, ShotTiming::PERFECT },   { 0.04f, ShotTiming::PERFECT },  { 0.1f, ShotTiming::EARLY_PERFECT },
        { 0.15f, ShotTiming::EARLY }, { -0.04f, ShotTiming::PERFECT }, { -0.1f, ShotTiming::LATE_PERFECT },
        { -0.15f, ShotTiming::LATE }, { -1, ShotTiming::LATE },
    };
    for (const Case& c : cases)
        EXPECT_EQ(FindTiming({ .halfSeconds = 0.2f, .triggerSeconds = c.seconds }, zones, nullptr), c.timing) << c.seconds;
}

TEST(BatContact, WellTimedItGoesWhereTheShotSays)
{
    BatsmanShotData shot;
    shot.perfectForce            = 31;
    shot.perfectProjectionAngleX = 2;
    for (const float degrees : { 0.0f, 90.0f, 182.0f, 240.0f })
        for (const BatsmanHand hand : { BatsmanHand::kRightHand, BatsmanHand::kLeftHand })
        {
            const Vector3 velocity = GetStroke(shot, ShotTiming::PERFECT, degrees).GetVelocity(hand);
            // Left-handers play the mirror image, so turning x back lets both hands be compared
            // with one angle.
            const float   side     = hand == BatsmanHand::kLeftHand ? -1.0f : 1.0f;
            EXPECT_NEAR(glm::length(velocity), 31, 0.001f);
            EXPECT_GT(velocity.y, 0.5f);
            // atan2 answers between -Pi and Pi, so 240 degrees has to become -120 first. The cases
            // use 182 and not 180, where rounding could flip the sign.
            EXPECT_NEAR(std::atan2(velocity.x * side, velocity.z), std::remainder(degrees * RadiansPerDegree, 2 * Pi), 0.0001f);
        }
}

TEST(BatContact, TheOutsideEdgeIsFartherFromHisLegs)
{
    // The first number is the offset from the middle of the bat and the last is the limit of its
    // face: 0.44 is inside 0.45 and meets the front, 0.46 is an edge. The sign and the hand
    // together decide which edge.
    EXPECT_EQ(FindTouch(0.46f, BatsmanHand::kRightHand, 0.45f).type, BatCollisionType::OUTSIDE_EDGE);
    EXPECT_EQ(FindTouch(0.46f, BatsmanHand::kLeftHand, 0.45f).type, BatCollisionType::INSIDE_EDGE);
    EXPECT_EQ(FindTouch(-0.46f, BatsmanHand::kRightHand, 0.45f).type, BatCollisionType::INSIDE_EDGE);
    EXPECT_EQ(FindTouch(0.44f, BatsmanHand::kRightHand, 0.45f).type, BatCollisionType::FRONT_SURFACE);
}

TEST(BallLaws, LegBeforeAndWides)
{
    struct Case
    {
        const char* name;
        float       pitched, atStumps, height;
        bool        isAppealed, isOut;
    };
    // Being appealed for and being out are separate: pitching at 0.35 outside leg brings an appeal
    // that fails, while 0.45 brings none. Pitching outside off does not save the batsman if the
    // ball would hit the stumps.
    const Case appeals[] = {
        { "plumb", 0.1f, 0.1f, 0.7f, true, true },
        { "pitched outside leg", 0.35f, 0.1f, 0.7f, true, false },
        { "far outside leg", 0.45f, 0.1f, 0.7f, false, false },
        { "pitched outside off", -0.5f, 0, 0.5f, true, true },
        { "missing leg", 0, 0.18f, 0.5f, true, false },
        { "too high", 0, 0, 0.9f, false, false },
    };
    // Turning both places and the hand must give the same judgement.
    for (const Case& c : appeals)
        for (const float side : { 1.0f, -1.0f })
        {
            const LegBeforeCall call = JudgeLegBefore({ c.pitched * side, 0, 5 }, { c.atStumps * side, c.height, 10.06f },
                                                      side > 0 ? BatsmanHand::kRightHand : BatsmanHand::kLeftHand);
            EXPECT_EQ(call.isAppealed, c.isAppealed) << c.name;
            EXPECT_EQ(call.isOut, c.isOut) << c.name;
        }

    constexpr float Striker = 0.18f;
    EXPECT_TRUE(GetIsWide(-1.31f, Striker, BatsmanHand::kRightHand, true));
    EXPECT_TRUE(GetIsWide(0.4f, Striker, BatsmanHand::kRightHand, false));
    EXPECT_FALSE(GetIsWide(0.4f, Striker, BatsmanHand::kRightHand, true));
    EXPECT_TRUE(GetIsWide(-0.4f, -Striker, BatsmanHand::kLeftHand, false));
    // The same 0.4 that is wide down a right-hander's leg side lies on the off side of a
    // left-hander, where it is allowed.
    EXPECT_FALSE(GetIsWide(0.4f, -Striker, BatsmanHand::kLeftHand, false));
}
