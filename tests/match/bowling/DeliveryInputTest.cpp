#include "match/bowling/DeliveryInput.h"

#include "engine/Random.h"
#include "match/bowling/BowlerStats.h"

#include <gtest/gtest.h>

using enum BowlerDeliveryState;
using enum Defines::BowlingDeliveryType;
using Defines::BowlerType;

namespace
{
constexpr float Step = 0.008f;

BowlerStats MakeBowler(BowlerType type, int skill, int movement = 50)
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
    input.Begin(GetBowlerAbility(MakeBowler(type, skill)), skill, isLeftArm);
    return input;
}

void LetTimePass(DeliveryInput& input, float seconds)
{
    for (float past = 0; past < seconds; past += Step)
        input.Step(Step);
}

DeliveryInput BeginAtDelivery(BowlerType type = BowlerType::kFast, int skill = 85, bool isLeftArm = false)
{
    DeliveryInput input = Begin(type, skill, isLeftArm);
    input.OnCameraArrived();
    input.Confirm();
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
            case 0: input.Confirm(random.Float(-3, 3)); break;
            case 1: input.Choose(static_cast<Defines::BowlingDeliveryType>(random.Int(-1, 18))); break;
            case 2: input.Steer({ random.Float(-2, 2), random.Float(-2, 2) }, random.Float(0, 0.5f)); break;
            case 3: input.OnCameraArrived(); break;
            default: LetTimePass(input, random.Float(0, 1));
            }
            ASSERT_GE(input.GetState(), before);
            ASSERT_GE(input.GetSpeedLine().GetPlace(), 0);
            ASSERT_LE(input.GetSpeedLine().GetPlace(), 1);
        }

        // Somebody who only presses what he is shown, and sees no camera move.
        for (int press = 0; press < 4 && input.GetState() != kReadyToBowl; ++press)
        {
            LetTimePass(input, 7);
            if (!input.Confirm())
                input.Choose(input.GetAbility().deliveries.front());
            LetTimePass(input, 7);
        }
        if (input.GetState() != kReadyToBowl)
            input.Confirm();
        ASSERT_EQ(input.GetState(), kReadyToBowl) << "round " << round;
        EXPECT_FALSE(input.Confirm());
    }
}

TEST(DeliveryInput, EachStepWaitsForItsOwnPress)
{
    DeliveryInput input = Begin();
    EXPECT_FALSE(input.Confirm());
    input.OnCameraArrived();
    EXPECT_EQ(input.GetState(), kAdjustPitchPointer);
    input.OnCameraArrived();  // a late one: he still aims
    EXPECT_EQ(input.GetState(), kAdjustPitchPointer);

    EXPECT_TRUE(input.Confirm());
    EXPECT_FALSE(input.Confirm());
    LetTimePass(input, 1);
    const Vector2 aimed = input.GetMarker().GetPlace();
    input.Steer({ 1, 1 }, 1);
    EXPECT_EQ(input.GetMarker().GetPlace(), aimed);

    input.OnCameraArrived();
    EXPECT_FALSE(input.Confirm());
    EXPECT_FALSE(input.Choose(kGoogly));  // a fast bowler
    EXPECT_TRUE(input.Choose(kOutSwinger));
    EXPECT_TRUE(input.Confirm());
    LetTimePass(input, 0.5f);
    EXPECT_GT(input.GetSpeedLine().GetPlace(), 0);
    EXPECT_TRUE(input.Confirm());
    EXPECT_EQ(input.GetState(), kReadyToBowl);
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
        ASSERT_TRUE(input.Choose(c.type));
        EXPECT_EQ(input.GetMovement(), c.side);
        input.Steer({ c.side, 0 }, 10);
        const float most = input.GetAbility().mostMovement;
        EXPECT_FLOAT_EQ(input.GetMovement(), c.side * most);
        for (int i = 0; i < 1000; ++i)
            input.Steer({ -c.side, 0 }, Step);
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
    const Case cases[] = {
        { 100, BowlerType::kFast, 7, 0.5f },    { 81, BowlerType::kLegSpin, 5, 0.57f }, { 80, BowlerType::kFast, 6, 0.6f },
        { 71, BowlerType::kOffSpin, 5, 0.87f }, { 70, BowlerType::kFast, 4, 0.9f },     { 60, BowlerType::kOffSpin, 2, 1.2f },
        { 0, BowlerType::kMedium, 3, 1.4f },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.skill);
        const BowlerAbility ability = GetBowlerAbility(MakeBowler(c.type, c.skill));
        EXPECT_EQ(ability.deliveries.size(), c.deliveries);
        EXPECT_NEAR(ability.markerScale, c.markerScale, 0.001f);
    }
    EXPECT_FLOAT_EQ(GetBowlerAbility(MakeBowler(BowlerType::kFast, 80, 100)).mostMovement, 2.53f);
    EXPECT_FLOAT_EQ(GetBowlerAbility(MakeBowler(BowlerType::kFast, 80, 0)).mostMovement, 1);
    EXPECT_NEAR(GetBowlerAbility(MakeBowler(BowlerType::kFast, 80)).drift, 0.03f, 0.001f);
}

TEST(SpeedLine, ThePerfectBandIsGoneAfterTheThirdTime)
{
    SpeedLine line;
    line.Begin(1, 80, { .middle = 0.5f, .width = 0.1f });
    float last = 0.1f;
    for (int top = 1; top <= 3; ++top)
    {
        for (float past = 0; past < 2 - Step; past += Step)
            line.Step(Step);
        const float width = line.GetPerfectBand().width;
        EXPECT_LT(width, last);
        last = width;
    }
    EXPECT_EQ(last, 0);
    line.StopAt(0.5f);
    EXPECT_FALSE(line.GetIsPerfect());
}
