/*
 * Plans balls from the shipped plans and flies them with the real delivery tables to see what
 * comes of them. A BowlerStats is turned into a BowlerAbility, this and the plan go into PlanBall,
 * and the planned speed, movement and place make a Delivery that is measured as it passes the
 * striker. For a player's own ball GetFairPlace supplies the place instead. The random seeds are
 * fixed, so shares and averages come out the same at each run and can have narrow limits.
 */
#include "match/bowling/BowlingPlan.h"
#include "core/defines/MatchSettings.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "match/ball/BallLaws.h"
#include "match/ball/BallTrouble.h"
#include "match/ball/Delivery.h"
#include "match/ball/DeliveryKind.h"
#include "match/batting/BattingGrid.h"
#include "match/bowling/BowlerAbility.h"
#include "match/bowling/BowlerStats.h"
#include "match/bowling/PitchMarker.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

using Defines::BatsmanHand;

namespace
{
class BowlingPlans : public ::testing::Test
{
protected:
    BowlingPlans()
    {
        // The order counts: && loads the tables for the match type only after the general ones,
        // and stops at the first that fails.
        EXPECT_TRUE(m_Tables.LoadData() && m_Tables.LoadDataBasedOnMatchType());
        EXPECT_TRUE(LoadTable("Data/GamePlay/BowlingPlans", m_Plans));
    }

    static BowlerStats MakeBowler(Defines::BowlerType type, int skill)
    {
        BowlerStats bowler;
        bowler.type            = type;
        bowler.bowlingSkill    = skill;
        bowler.bowlingMovement = skill;
        return bowler;
    }

    Engine                   m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    GameDataReader&          m_Tables = GameDataReader::Instance();
    std::vector<BowlingPlan> m_Plans;
};
}

TEST_F(BowlingPlans, TheComputerBreaksNoLawButForTheOddWide)
{
    ASSERT_EQ(m_Plans.size(), 6U);
    Random random(3);
    int    wides = 0;
    for (const BowlingPlan& plan : m_Plans)
        for (int round = 0; round < 3000; ++round)
        {
            const BowlerStats   bowler  = MakeBowler(plan.type, random.Int(20, 101));
            const BowlerAbility ability = GetComputersAbility(bowler);
            // Measured from the middle of the pitch. With the random sign below he lets go close
            // to the stumps or wide of them, on either side.
            const float         release = random.Int(0, 2) == 0 ? 0.4f : 1.05f;

            BowlingSituation situation{ ability, plan.type };
            situation.isLeftArm    = random.Int(0, 2) == 0;
            situation.releasePoint = { random.Int(0, 2) == 0 ? release : -release, 2.2f, -8.7f };
            situation.striker      = random.Int(0, 2) == 0 ? BatsmanHand::kLeftHand : BatsmanHand::kRightHand;
            situation.fieldLength  = random.Int(0, 8);
            situation.isBallOld    = random.Int(0, 2) == 0;
            situation.isTest       = random.Int(0, 2) == 0;
            situation.hasBouncer   = random.Int(0, 2) == 0;

            const PlannedBall ball = PlanBall(plan, situation, m_Tables, random.Part());
            SCOPED_TRACE(::testing::Message()
                         << "bowler " << static_cast<int>(plan.type) << ", " << GetDeliveryKind(ball.type).name << " at "
                         << ball.pitchPoint.x << ", " << ball.pitchPoint.y);
            // Stopping the speed line at its top is a no-ball, so the computer has to stay clear
            // of that end.
            ASSERT_LT(ball.speedBar, 0.9f);
            ASSERT_TRUE(std::ranges::find(ability.deliveries, ball.type) != ability.deliveries.end());
            ASSERT_TRUE(ability.area.Contains(ball.pitchPoint));

            // The planned place isn't enough to judge a wide, since the ball also moves sideways.
            // So it is flown with the planned values and its line is read at z = 10.06.
            Delivery delivery(m_Tables.GetBowlerDeliveryConfiguration(plan.type, ball.type),
                              { .speedBar  = ball.speedBar,
                                .movement  = GetReleasedMovement(ball.type, ball.movement),
                                .attribute = situation.attribute,
                                .isLeftArm = situation.isLeftArm });
            delivery.Aim(situation.releasePoint, { ball.pitchPoint.x, 0, ball.pitchPoint.y });
            const float striker = situation.striker == BatsmanHand::kLeftHand ? -BatsmanLine : BatsmanLine;
            wides += GetIsWide(delivery.GetPlaceAt(10.06f).x, striker, situation.striker, false) ? 1 : 0;
            ASSERT_LT(delivery.GetPlaceAt(8.8f).y, situation.hasBouncer ? 1.881f : 1.32f);
        }
    // There are 6 x 3000 = 18000 balls, so dividing by 180 gives percent; the limits of 3.5 and
    // 6.5 percent are 630 and 1170 wides.
    EXPECT_NEAR(wides / 180.0, 5, 1.5) << "percent; the batsman reaches some of them";
}

// Three wides in a row lose an online match, so confirming what the game offers must never bowl one.
TEST_F(BowlingPlans, APlayerWhoOnlyConfirmsBowlsNoWide)
{
    constexpr Vector2 InTime{ PitchMarker::StartPlace }, TooLate{ -0.16f, 6 };
    for (const BowlingPlan& plan : m_Plans)
        for (const int skill : { 30, 50, 65, 80, 99 })
            for (const bool isLeftArm : { false, true })
                for (const float release : { -1.05f, -0.4f, 0.4f, 1.05f })
                    for (const BatsmanHand striker : { BatsmanHand::kRightHand, BatsmanHand::kLeftHand })
                        for (const Vector2 usual : { InTime, TooLate })
                        {
                            const BowlerAbility ability = GetBowlerAbility(MakeBowler(plan.type, skill));
                            BowlingSituation    situation{ ability, plan.type, isLeftArm, static_cast<float>(skill) };
                            situation.releasePoint = { release, 2.2f, -8.7f };
                            situation.striker      = striker;
                            // May differ from the usual place: it has to keep the ball fair for
                            // this release and striker, yet stay inside the bowler's area.
                            const Vector2 place    = GetFairPlace(usual, situation, m_Tables);
                            ASSERT_TRUE(ability.area.Contains(place));

                            for (const auto type : ability.deliveries)
                                for (const float speedBar : { 0.0f, 0.89f })
                                    for (const float drift : { -ability.drift, ability.drift })
                                    {
                                        const float movement = GetReleasedMovement(type, GetLeastMovement(type, isLeftArm));
                                        Delivery    delivery(m_Tables.GetBowlerDeliveryConfiguration(plan.type, type),
                                                             { speedBar, movement, situation.attribute, isLeftArm });
                                        delivery.Aim(situation.releasePoint, { place.x + drift, 0, place.y });
                                        const float line = delivery.GetPlaceAt(10.06f).x;
                                        // The striker's place is passed as 0 here, while the test
                                        // above passes BatsmanLine with the sign of his hand.
                                        EXPECT_FALSE(GetIsWide(line, 0, striker, false))
                                            << GetDeliveryKind(type).name << " of " << skill << " from " << release << " to "
                                            << place.x << ", " << place.y << " comes to " << line;
                                    }
                        }
}

TEST_F(BowlingPlans, WeightsSayHowOftenABallComes)
{
    constexpr int Balls = 20000;
    Random        random(11);
    for (const BowlingPlan& plan : m_Plans)
    {
        // The skill is high because a ball beyond the bowler's ability couldn't come as often as
        // its weight says, and the shares of the others would shift too.
        const BowlerAbility                         ability = GetComputersAbility(MakeBowler(plan.type, 95));
        std::map<Defines::BowlingDeliveryType, int> bowled;
        for (int i = 0; i < Balls; ++i)
            ++bowled[PlanBall(plan, { ability, plan.type, false, 90, { -0.4f, 2.2f, -8.7f } }, m_Tables, random.Part()).type];

        int total = 0;
        for (const BowlingPlan::Ball& ball : plan.balls)
            total += ball.weight;
        // With a total of 100, a ball of weight 30 should come about 6000 times in 20000, give or
        // take 300. The count is kept by type, so a plan that named a type twice would fail here:
        // both rows would be held against the same sum.
        for (const BowlingPlan::Ball& ball : plan.balls)
            EXPECT_NEAR(static_cast<float>(bowled[ball.type]) / Balls,
                        static_cast<float>(ball.weight) / static_cast<float>(total), 0.015f)
                << static_cast<int>(plan.type) << " " << GetDeliveryKind(ball.type).name;
    }
}

TEST_F(BowlingPlans, TheFieldDecidesTheLength)
{
    Random              random(5);
    const BowlingPlan&  plan    = m_Plans.front();
    const BowlerAbility ability = GetComputersAbility(MakeBowler(plan.type, 90));
    BowlingSituation    situation{ ability, plan.type, false, 90, { -0.4f, 2.2f, -8.7f } };
    // Each row holds a field length and the stretch in which the ball must pitch. The striker
    // stands near z = 9, so a larger length means a shorter ball: 1 pitches between 7.6 and 8.1, 6
    // between 1.0 and 2.1.
    for (const auto& [length, from, to] : { std::tuple(1, 7.6f, 8.1f), std::tuple(4, 3.1f, 4.9f), std::tuple(6, 1.0f, 2.1f) })
    {
        situation.fieldLength = length;
        for (int i = 0; i < 200; ++i)
        {
            const float along = PlanBall(plan, situation, m_Tables, random.Part()).pitchPoint.y;
            ASSERT_GE(along, from) << length;
            ASSERT_LE(along, to) << length;
        }
    }
}

TEST_F(BowlingPlans, MoreMovementGoesFurtherToItsSide)
{
    constexpr float Least = 1, Most = 2.7f, Visible = 0.02f;
    for (const auto& row : m_Tables.m_BowlerDeliveryConfiguration_KV)
        for (const bool isLeftArm : { false, true })
            for (const float side : { -1.0f, 1.0f })
            {
                const DeliveryKind& kind = GetDeliveryKind(row.deliveryType);
                // A kind's direction is meant for the right arm and mirrored for the left, so the
                // side it can't go to is left out. With direction 1 and a right arm, side -1 gives
                // false == false and is skipped; with a left arm, side 1 gives true == true and is
                // skipped.
                if (kind.direction == 0 || (!kind.isReversible && (kind.direction == side) == isLeftArm))
                    continue;
                const auto getWay = [&](float movement) {
                    Delivery ball(
                        row, { .movement = GetReleasedMovement(row.deliveryType, side * movement), .isLeftArm = isLeftArm });
                    // Released and aimed at x = 0, so whatever x it has at 8.8 is movement alone.
                    // Multiplied by side, it grows when the ball goes the expected way.
                    ball.Aim({ 0, 2.15f, -8.7f }, { 0, 0, 5 });
                    return ball.GetPlaceAt(8.8f).x * side;
                };
                SCOPED_TRACE(std::string(kind.name) + (isLeftArm ? ", left arm, " : ", right arm, ") + std::to_string(side));
                EXPECT_GT(getWay(Least), Visible);
                EXPECT_GT(getWay(Most), getWay(Least) + Visible);
            }
}

TEST_F(BowlingPlans, GoodBowlersAndHelpfulPitchesAreMoreTroubleThanUsual)
{
    constexpr int Balls  = 2000;
    const auto    getAll = [&](const BowlingPlan& plan, int skill, const PitchStats* pitch = nullptr) {
        const BowlerAbility ability = GetComputersAbility(MakeBowler(plan.type, skill));
        // Each call begins again with the same seed, so that two averages differ by skill or pitch
        // and not by luck.
        Random              random(7);
        float               sum = 0;
        for (int i = 0; i < Balls; ++i)
        {
            const auto        attribute = static_cast<float>(skill);
            const PlannedBall ball      = PlanBall(plan, { ability, plan.type, false, attribute }, m_Tables, random.Part());
            sum += GetTrouble(m_Tables.m_GamePlayParams->trouble, GetDeliveryKind(ball.type),
                                 { .speedBar  = ball.speedBar,
                                   .movement  = GetReleasedMovement(ball.type, ball.movement),
                                   .attribute = attribute,
                                   .pitch     = pitch });
        }
        return sum / Balls;
    };
    const PitchStats* dry   = m_Tables.m_pitchData->GetStats(PitchType::Dry);
    const PitchStats* green = m_Tables.m_pitchData->GetStats(PitchType::Green);
    for (const BowlingPlan& plan : m_Plans)
    {
        SCOPED_TRACE(ToText(plan.type));
        EXPECT_LT(getAll(plan, 50), 0.85f);
        // A bowler of 75 is the measure, with an average near 1; 50 has to stay 15 percent below
        // that and 92 go 15 percent above it.
        EXPECT_NEAR(getAll(plan, 75), 1, 0.1f);
        EXPECT_GT(getAll(plan, 92), 1.15f);

        const bool isSpinner = plan.type == Defines::BowlerType::kOffSpin || plan.type == Defines::BowlerType::kLegSpin;
        // Spinners gain from a dry pitch and the others from a green one, so the two change places
        // in the comparison.
        EXPECT_GT(getAll(plan, 75, isSpinner ? dry : green), getAll(plan, 75, isSpinner ? green : dry) + 0.15f);
    }
}
