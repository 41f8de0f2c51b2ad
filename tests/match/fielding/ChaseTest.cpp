#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "match/ball/BatContact.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldTable.h"
#include "tests/BakedResources.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using enum PresetFieldingMode;

namespace
{
using PlayerRole = FieldPlayer::Role;

constexpr DoubleVector3 Bat{ 0.1, 0.6, 8.2 };

// Hits balls to the whole fielding side, while the bowler follows through.
class Chase : public ::testing::Test
{
protected:
    Chase()
    {
        (void)GameDataReader::Instance().LoadData();  // the menus' tests check them
        m_Takes = { FielderTakes::OfFielders(GameDataReader::Instance()), FielderTakes::OfKeeper(GameDataReader::Instance()) };
        EXPECT_TRUE(m_Fields.Load(false)) << "build everything first: this reads what ships";
        SetField(kFieldingAttacking, 0);
    }

    void SetField(PresetFieldingMode mode, int type)
    {
        m_Players.clear();
        const FieldOfNine field = m_Fields.GetField(mode, type).value();
        for (const FielderType place : field)
            m_Players.push_back({ .place = m_Fields.GetPlace(place, Defines::BatsmanHand::kRightHand, false), .type = place });
        m_Players.push_back({ PlayerRole::Bowler, { -0.6f, 0, -6.5f } });
        m_Players.push_back({ PlayerRole::Keeper, { -0.9f, 0, 20.4f } });
    }

    const ChasePlan& Hit(const Stroke& stroke)
    {
        m_Path.Predict(Bat, stroke.GetVelocity(Defines::BatsmanHand::kRightHand));
        m_Plan = PlanChase(m_Players, m_Path, m_Takes);
        return m_Plan;
    }

    // Where the hands are at that moment, on the ground
    static Vector3 GetHands(const Gathering& gathering)
    {
        const Vector3 hands = gathering.start + gathering.facing * gathering.take.reach.z +
                              glm::cross(Up, gathering.facing) * gathering.take.reach.x;
        return { hands.x, gathering.take.reach.y, hands.z };
    }

    // The place where a supporting fielder stops
    Vector3 GetEnd(const ChasePlan::Support& support) const
    {
        const Vector3 from = m_Players[support.player].place;
        const float   way  = glm::distance(from, support.place);
        return MoveTowards(from, support.place, support.isLeaving ? 0 : std::max(0.0f, way - support.stopsWithin));
    }

    Engine                   m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    TakeBook                 m_Takes;
    FieldTable               m_Fields;
    std::vector<FieldPlayer> m_Players;
    BallPath                 m_Path;
    ChasePlan                m_Plan;
};
}

TEST_F(Chase, SomebodyEndsEveryBallAndOnlyWhereHisHandsReach)
{
    Random random(7);
    for (int i = 0; i < 2000; ++i)
    {
        const auto   mode = static_cast<PresetFieldingMode>(i % 3);
        const Stroke hit{ random.Float(2, 38), random.Float(-12, 80), random.Float(0, 360) };
        SetField(mode, random.Int(0, GetFieldCount(mode)));
        SCOPED_TRACE(fmt::format("{} m/s, {} degrees up, towards {}", hit.speed, hit.degreesUp, hit.direction));
        const ChasePlan& plan = Hit(hit);
        if (!plan.taker)
        {
            ASSERT_GT(m_Path.GetBoundaryRuns(), 0);
            if (plan.supports.size() == 2)
                EXPECT_GT(glm::distance(GetEnd(plan.supports[0]), GetEnd(plan.supports[1])), 1) << "they stand in each other";
            continue;
        }

        const Gathering&   gathering = plan.gathering;
        const FieldPlayer& taker     = m_Players[*plan.taker];
        const Vector3      ball(m_Path.GetPoints()[gathering.index].pos), hands = GetHands(gathering);
        EXPECT_LT(glm::distance(Vector2(hands.x, hands.z), Vector2(ball.x, ball.z)), 0.01f);
        EXPECT_NEAR(hands.y, ball.y, 0.35f);
        EXPECT_LT(glm::length(Vector2(ball.x, ball.z)), Defines::kMaxBoundaryRadius);
        EXPECT_EQ(gathering.isCatch, !m_Path.GetFirstBounce() || gathering.index < m_Path.GetFirstBounceIndex());
        EXPECT_LT(gathering.takeTime, 16);

        const float run = std::max(0.0f, glm::distance(taker.place, gathering.start) - Gathering::Sway);
        EXPECT_LE(run, gathering.isReflex ? 1 : 8.01f * gathering.startTime);

        // One more goes at most, and never with the keeper or the bowler.
        EXPECT_LE(plan.supports.size(), taker.role == PlayerRole::Fielder ? 1u : 0u);
        for (const ChasePlan::Support& support : plan.supports)
            EXPECT_NE(support.player, *plan.taker);
    }
}

TEST_F(Chase, CricketersWouldExpectThisOne)
{
    struct Case
    {
        const char*        name;
        Stroke             hit;
        PresetFieldingMode mode;
        PlayerRole         role;
        FielderType        who;
        bool               isCaught;
    };
    const Case cases[] = {
        { "an edge", { 27, 3, 343 }, kFieldingAttacking, PlayerRole::Fielder, FielderType::Slip1, true },
        { "driven to cover", { 25, 2, 238 }, kFieldingAttacking, PlayerRole::Fielder, FielderType::Cover3, false },
        { "down his throat at cow corner",
          { 27, 42, 131 },
          kFieldingDefend,
          PlayerRole::Fielder,
          FielderType::DeepMidWicket3,
          true },
        { "back to the bowler", { 18, 14, 182 }, kFieldingAttacking, PlayerRole::Bowler, FielderType::None, true },
        { "a thin edge", { 30, 4, 352 }, kFieldingDefend, PlayerRole::Keeper, FielderType::None, true },
        { "an edge that falls short", { 22, -4, 351 }, kFieldingAttacking, PlayerRole::Keeper, FielderType::None, false },
        { "one that dies near him", { 6, 0, 349 }, kFieldingDefend, PlayerRole::Keeper, FielderType::None, false },
        { "and an edge at slip's feet", { 24, -6, 346 }, kFieldingAttacking, PlayerRole::Fielder, FielderType::Slip1, false },
        { "dropped at his feet", { 3, -10, 190 }, kFieldingDefend, PlayerRole::Bowler, FielderType::None, false },
        { "glanced to fine leg", { 22, 4, 27 }, kFieldingAttacking, PlayerRole::Fielder, FielderType::FineLeg2, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        SetField(c.mode, 0);
        const ChasePlan& plan = Hit(c.hit);
        ASSERT_TRUE(plan.taker);
        EXPECT_EQ(m_Players[*plan.taker].role, c.role);
        EXPECT_EQ(m_Players[*plan.taker].type, c.who) << ToText(m_Players[*plan.taker].type);
        EXPECT_EQ(plan.gathering.isCatch, c.isCaught);
    }
}

TEST_F(Chase, WhatLooksCaughtIsCaught)
{
    constexpr float Seen = 0.1f;  // seconds after a bounce

    Random random(7);
    for (int i = 0; i < 1000; ++i)
    {
        const Stroke     hit{ random.Float(8, 30), random.Float(45, 75), random.Float(0, 360) };
        const ChasePlan& plan = Hit(hit);
        if (plan.taker && !plan.gathering.isCatch && !plan.gathering.isReflex)
            EXPECT_GE(plan.gathering.takeTime, m_Path.GetFirstBounce()->time + Seen)
                << fmt::format("{} m/s, {} degrees up, towards {}", hit.speed, hit.degreesUp, hit.direction);
    }
}

TEST_F(Chase, OnlineTheBowlerOnlyStopsWhatHasBouncedAndHardHitsGetAStart)
{
    const auto hit = [this](const Stroke& stroke, bool isOnline) {
        m_Path.Predict(Bat, stroke.GetVelocity(Defines::BatsmanHand::kRightHand));
        return PlanChase(m_Players, m_Path, m_Takes, { .isOnline = isOnline });
    };
    const auto getRole = [this](const ChasePlan& plan) { return m_Players.at(plan.taker.value()).role; };
    EXPECT_EQ(getRole(hit({ 18, 14, 182 }, false)), PlayerRole::Bowler);
    EXPECT_NE(getRole(hit({ 18, 14, 182 }, true)), PlayerRole::Bowler) << "a catch";
    EXPECT_EQ(getRole(hit({ 3, -10, 190 }, true)), PlayerRole::Bowler) << "along the ground";

    // Past cover, slightly out of his reach
    const Stroke    drive{ 26, 2, 232 };
    const float     offline = hit(drive, false).gathering.takeTime;
    const ChasePlan online  = hit(drive, true);
    EXPECT_TRUE(!online.taker || online.gathering.takeTime > offline);
}

TEST_F(Chase, CloseFieldersAreBeatenByWhatComesTooHard)
{
    struct Case
    {
        const char* name;
        Stroke      hit;
        int         field;  // attacking
        FielderType who;
        bool        isShortLegSpent, isBeaten;
    };
    const Case cases[] = {
        { "popped up to short leg", { 7, 25, 92 }, 5, FielderType::ShortLeg, false, false },
        { "the same after two catches there", { 7, 25, 92 }, 5, FielderType::ShortLeg, true, true },
        { "pulled at short leg", { 17, 8, 92 }, 5, FielderType::ShortLeg, false, true },
        { "edged to slip", { 27, 5, 345 }, 0, FielderType::Slip1, false, false },
        { "slashed through slip", { 36, 5, 345 }, 0, FielderType::Slip1, false, true },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        SetField(kFieldingAttacking, c.field);
        m_Path.Predict(Bat, c.hit.GetVelocity(Defines::BatsmanHand::kRightHand));
        const ChasePlan plan = PlanChase(m_Players, m_Path, m_Takes, { .isShortLegSpent = c.isShortLegSpent });
        EXPECT_EQ(plan.taker && m_Players[*plan.taker].type == c.who, !c.isBeaten);
        EXPECT_EQ(plan.miss && plan.miss->isShielding, c.isBeaten && c.who == FielderType::ShortLeg);
    }
}

TEST_F(Chase, TheRingGoesForWhatRunsPastIt)
{
    const FieldPlayer fielder{ .place = { 5, 0, -15 }, .type = FielderType::MidOff2 };
    m_Path.Predict(Bat, Stroke{ 32, 3, 180 }.GetVelocity(Defines::BatsmanHand::kRightHand));
    const std::optional<Vector3> gap = FindGapBeside(fielder, m_Path, {});
    ASSERT_TRUE(gap);
    EXPECT_NEAR(glm::distance(*gap, fielder.place), 5, 0.3f);

    const ChasePlan taken{ .taker = 9, .gathering = { .takeTime = 0.4f } };
    EXPECT_FALSE(FindGapBeside(fielder, m_Path, taken)) << "the bowler has it before";
    m_Path.Predict(Bat, Stroke{ 32, 40, 180 }.GetVelocity(Defines::BatsmanHand::kRightHand));
    EXPECT_FALSE(FindGapBeside(fielder, m_Path, {})) << "it flies over him";
}
