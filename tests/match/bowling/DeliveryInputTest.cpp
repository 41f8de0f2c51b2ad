/*
 * Drives the choices before a ball without a scene: the helpers build a bowler, begin a
 * DeliveryInput and send it steps, and time passes only where a test lets it. The states come in
 * one order, from the view of the field through place, delivery, movement and speed to
 * kStartBowling. A player's confirmation and a peer's command both go through Accept, which checks
 * the step against the state and the bowler's ability. The speed line and the marker are also
 * tested alone.
 */
#include "match/bowling/DeliveryInput.h"

#include "engine/Random.h"
#include "match/bowling/BowlerStats.h"
#include "match/bowling/PitchGrid.h"

#include <gtest/gtest.h>

using enum BowlerDeliveryState;
using enum Defines::BowlingDeliveryType;
using Defines::BowlerType;

namespace
{
constexpr float Step = 0.008f;

BowlerStats MakeInputBowler(BowlerType type, int skill, int movement = 50)
{
    BowlerStats bowler;
    bowler.type            = type;
    bowler.bowlingSkill    = skill;
    bowler.bowlingMovement = movement;
    return bowler;
}

DeliveryInput Begin(BowlerType type = BowlerType::kFast, int skill = 85, bool isLeftArm = false)
{
    DeliveryInput input;
    input.Begin({ GetBowlerAbility(MakeInputBowler(type, skill)), { .skill = skill }, isLeftArm });
    return input;
}

bool Confirm(DeliveryInput& input)
{
    // GetStep gives the current step with its present values, so a confirmation is checked like a
    // command from outside. A delivery has nothing to confirm yet and needs Choose, hence the
    // refusal.
    return input.GetState() != kSelectDeliveryType && input.Accept(input.GetStep());
}

bool Choose(DeliveryInput& input, Defines::BowlingDeliveryType type)
{
    return input.Accept({ .step = kSelectDeliveryType, .type = type });
}

void LetTimePass(DeliveryInput& input, float seconds)
{
    for (float past = 0; past < seconds; past += Step)
        input.Step(Step);
}

DeliveryInput BeginAtDelivery(BowlerType type = BowlerType::kFast, int skill = 85, bool isLeftArm = false)
{
    DeliveryInput input = Begin(type, skill, isLeftArm);
    // Four seconds let the view of the field end by itself, so the one Confirm fixes the marker.
    // The camera's arrival then opens the choice of delivery.
    LetTimePass(input, 4);
    Confirm(input);
    input.OnCameraArrived();
    return input;
}
}

TEST(DeliveryInput, WhateverIsPressedThereIsAWayToTheBall)
{
    Random random(7);
    for (int round = 0; round < 400; ++round)
    {
        const BowlerType type  = static_cast<BowlerType>(random.Int(0, 7));
        DeliveryInput    input = Begin(type, random.Int(0, 101), random.Int(0, 2) == 0);
        for (int i = random.Int(0, 60); i > 0; --i)
        {
            const BowlerDeliveryState before = input.GetState();
            switch (random.Int(0, 5))
            {
            case 0: Confirm(input); break;
            case 1: Choose(input, static_cast<Defines::BowlingDeliveryType>(random.Int(-1, 18))); break;
            case 2: input.Steer({ { random.Float(-2, 2), random.Float(-2, 2) } }, random.Float(0, 0.5f)); break;
            case 3: input.OnCameraArrived(); break;
            default: LetTimePass(input, random.Float(0, 1));
            }
            ASSERT_GE(input.GetState(), before);
            ASSERT_GE(input.GetSpeedLine().GetPlace(), 0);
            ASSERT_LE(input.GetSpeedLine().GetPlace(), 1);
        }

        // A player who only confirms each step, without any camera movement.
        for (int press = 0; press < 4 && input.GetState() != kStartBowling; ++press)
        {
            // OnCameraArrived isn't called here, so 7 seconds on either side of a press must be
            // enough for the input to go on by itself. Confirm refuses at the choice of delivery,
            // and then the first one in the ability is taken.
            LetTimePass(input, 7);
            if (!Confirm(input))
                Choose(input, input.GetAbility().deliveries.front());
            LetTimePass(input, 7);
        }
        if (input.GetState() != kStartBowling)
            Confirm(input);
        ASSERT_EQ(input.GetState(), kStartBowling) << "round " << round;
        EXPECT_FALSE(Confirm(input));
    }
}

TEST(DeliveryInput, EachStepWaitsForItsOwnPress)
{
    DeliveryInput input = Begin();
    EXPECT_TRUE(Confirm(input)) << "enough of the field";
    EXPECT_FALSE(Confirm(input));
    input.OnCameraArrived();
    EXPECT_EQ(input.GetState(), kAdjustPitchPointer);
    input.OnCameraArrived();  // too late: the player must still be aiming
    EXPECT_EQ(input.GetState(), kAdjustPitchPointer);

    EXPECT_TRUE(Confirm(input));
    EXPECT_FALSE(Confirm(input));
    LetTimePass(input, 0.6f);
    const Vector2 aimed = input.GetMarker().GetPlace();
    input.Steer({ { 1, 1 } }, 1);
    EXPECT_EQ(input.GetMarker().GetPlace(), aimed);

    input.OnCameraArrived();
    EXPECT_FALSE(Confirm(input));
    EXPECT_FALSE(Choose(input, kGoogly));  // a fast bowler
    EXPECT_TRUE(Choose(input, kOutSwinger));
    EXPECT_TRUE(Confirm(input));
    LetTimePass(input, 0.5f);
    EXPECT_GT(input.GetSpeedLine().GetPlace(), 0);
    EXPECT_TRUE(Confirm(input));
    EXPECT_EQ(input.GetState(), kStartBowling);
}

TEST(DeliveryInput, ABallKeepsItsSideUnlessItReverses)
{
    struct Case
    {
        Defines::BowlingDeliveryType type;
        BowlerType                   bowler;
        bool                         isLeftArm;
        float                        side;
        bool                         crosses;
    };
    const Case cases[] = {
        { kOutSwinger, BowlerType::kFast, false, -1, false }, { kOutSwinger, BowlerType::kFast, true, 1, false },
        { kOffSpin, BowlerType::kOffSpin, false, 1, false },  { kReverseSwing, BowlerType::kFast, false, 1, true },
        { kStraight, BowlerType::kFast, false, 0, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(static_cast<int>(c.type));
        DeliveryInput input = BeginAtDelivery(c.bowler, 85, c.isLeftArm);
        ASSERT_TRUE(Choose(input, c.type));
        EXPECT_EQ(input.GetMovement(), c.side);
        // Ten seconds towards its own side reach mostMovement. The 8 seconds back, 1000 x 0.008,
        // take a reversible ball to the same amount on the other side, while one that isn't stops
        // at 1 on its own side. A straight ball has side 0, so its movement stays 0.
        input.Steer({ { c.side, 0 } }, 10);
        const float most = input.GetAbility().mostMovement;
        EXPECT_FLOAT_EQ(input.GetMovement(), c.side * most);
        for (int i = 0; i < 1000; ++i)
            input.Steer({ { -c.side, 0 } }, Step);
        EXPECT_FLOAT_EQ(input.GetMovement(), c.crosses ? -c.side * most : c.side);
    }
}

TEST(BowlerAbility, SkillBringsDeliveriesAndAccuracy)
{
    struct Case
    {
        int         skill;
        BowlerType  type;
        std::size_t deliveries;
        float       markerScale;
    };
    // From 60 to 81 each point of skill takes 0.03 off the marker's scale: 1.2 - 21 x 0.03 = 0.57.
    // The same slope would give 0 at 100 and 3 at 0, but 0.5 and 1.4 are expected, so the scale
    // has to be held at both ends.
    const Case cases[] = {
        { 100, BowlerType::kFast, 7, 0.5f },    { 81, BowlerType::kLegSpin, 5, 0.57f }, { 80, BowlerType::kFast, 6, 0.6f },
        { 71, BowlerType::kOffSpin, 5, 0.87f }, { 70, BowlerType::kFast, 4, 0.9f },     { 60, BowlerType::kOffSpin, 2, 1.2f },
        { 0, BowlerType::kMedium, 3, 1.4f },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.skill);
        const BowlerAbility ability = GetBowlerAbility(MakeInputBowler(c.type, c.skill));
        EXPECT_EQ(ability.deliveries.size(), c.deliveries);
        EXPECT_NEAR(ability.markerScale, c.markerScale, 0.001f);
    }
    for (const auto& [points, deliveries] : { std::pair(15, 7U), std::pair(14, 4U), std::pair(10, 3U) })
        EXPECT_EQ(GetBowlerAbility(MakeInputBowler(BowlerType::kFast, 75), 1, points).deliveries.size(), deliveries)
            << "a card with " << points << " points";
    EXPECT_FLOAT_EQ(GetBowlerAbility(MakeInputBowler(BowlerType::kFast, 80, 100)).mostMovement, 2.53f);
    EXPECT_FLOAT_EQ(GetBowlerAbility(MakeInputBowler(BowlerType::kFast, 80, 0)).mostMovement, 1);
    EXPECT_NEAR(GetBowlerAbility(MakeInputBowler(BowlerType::kFast, 80)).drift, 0.03f, 0.001f);
}

TEST(SpeedLine, ThePerfectBandIsGoneAfterTheThirdTime)
{
    SpeedLine line;
    line.Begin({ .skill = 80, .strikerTiming = 60, .hasBand = true, .randomiser = 0.5f });
    float last = line.GetPerfectBand().width;
    EXPECT_FLOAT_EQ(last, 0.1f);
    EXPECT_FLOAT_EQ(line.GetPerfectBand().middle, 0.4f);
    EXPECT_TRUE(line.GetIsNoBall()) << "it starts at the top";
    // Three seconds bring the line back to the top once, and the band is narrower each time. At
    // the third it must be exactly 0, so that stopping in its old middle, 0.4, is no longer
    // perfect.
    for (int top = 1; top <= 3; ++top)
    {
        for (float past = 0; past < 3; past += Step)
            line.Step(Step);
        const float width = line.GetPerfectBand().width;
        EXPECT_LT(width, last);
        last = width;
    }
    EXPECT_EQ(last, 0);
    line.StopAt(0.4f);
    EXPECT_FALSE(line.GetIsPerfect());
}

TEST(DeliveryInput, APeersStepsAreCheckedAndGiveTheSameBall)
{
    DeliveryInput own = BeginAtDelivery(BowlerType::kFast, 50), peers = Begin(BowlerType::kFast, 50);
    // Three steps that must be refused: a place outside the area, one that is no number and makes
    // ordinary comparisons with a limit false, and a speed sent before the place.
    EXPECT_FALSE(peers.Accept({ .step = kAdjustPitchPointer, .pitchPoint = { 0, 9.5f } }));
    EXPECT_FALSE(peers.Accept({ .step = kAdjustPitchPointer, .pitchPoint = { NAN, 5 } }));
    EXPECT_FALSE(peers.Accept({ .step = kAdjustSpeedoMeter, .speedBar = 0.5f }));
    EXPECT_TRUE(peers.Accept({ .step = kAdjustPitchPointer, .pitchPoint = PitchMarker::StartPlace }));
    for (DeliveryInput* input : { &own, &peers })
    {
        EXPECT_FALSE(Choose(*input, kReverseSwing)) << "beyond his skill";
        EXPECT_TRUE(Choose(*input, kOutSwinger));
        // Accepted, but cut to size: a right arm's out swinger has side -1, so 99 ends as
        // -mostMovement.
        EXPECT_TRUE(input->Accept({ .step = kAdjustSwingOrSpin, .movement = 99 }));
        EXPECT_FALSE(input->Accept({ .step = kAdjustSpeedoMeter, .speedBar = NAN }));
        EXPECT_TRUE(input->Accept({ .step = kAdjustSpeedoMeter, .speedBar = 0.7f }));
    }
    LetTimePass(own, 1);
    EXPECT_LT(glm::distance(own.GetBall().pitchPoint, peers.GetBall().pitchPoint), 0.001f);
    EXPECT_EQ(peers.GetBall().movement, -peers.GetAbility().mostMovement);
}

TEST(PitchMarker, FollowsAFingerAndStopsWithIt)
{
    PitchMarker marker;
    marker.Begin({});
    // The same offset is passed 500 times and moves the marker by 2 in all, so it is measured from
    // where the finger came down: 140 at 70 to a unit.
    for (int i = 0; i < 500; ++i)
        marker.Drag(Vector2(0, 140), Step);
    EXPECT_NEAR(marker.GetPlace().y, PitchMarker::StartPlace.y + 2, 0.01f);

    // A finger that is quicker than the marker.
    marker.Drag({}, Step);
    // The marker can't get there in one step. It must still cover the whole 88 / 220 = 0.4 after
    // the finger has stopped.
    marker.Drag(Vector2(88, 0), Step);
    for (int i = 0; i < 500; ++i)
        marker.Drag({}, Step);
    EXPECT_NEAR(marker.GetPlace().x, PitchMarker::StartPlace.x + 0.4f, 0.01f);

    const int target = PitchGrid.GetCell(marker.GetPlace());
    // Counted from 0, rows of 17 end at 16, as the last check says. So 18 back is one row and one
    // cell, still a neighbour, while 3 to the side is too far.
    EXPECT_TRUE(IsInTargetCell(target - 18, target));
    EXPECT_FALSE(IsInTargetCell(target + 3, target));
    EXPECT_FALSE(IsInTargetCell(16, 17)) << "the end of one row is far from the start of the next";
}
