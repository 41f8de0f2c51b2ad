/*
 * Checks the match tables and the lookups that GameDataReader makes in them. The MatchTables tests
 * load the shipped data and look for holes in it: balls without an answer, stick directions
 * without a shot, lofted shots that carry too far or too short, and lookups that allocate during
 * play. The TableLookups tests put small tables of their own into the same shared reader, so their
 * expected results depend only on the rows written there and on the lookup rules.
 */
#include "core/defines/BatsmanAnimation.h"
#include "core/defines/PresetFieldingMode.h"
#include "core/util/MathUtilities.h"
#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/FieldingTables.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/ShotPickTables.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "match/batting/BattingGrid.h"
#include "tests/Allocations.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

using Defines::BatsmanType;
using Defines::BowlerType;
using Defines::JoystickDirection;
using Defines::ProShotType;
using Defines::ShotType;

namespace
{
constexpr std::array Families{ ShotType::Push, ShotType::Stroke, ShotType::Loft };

// Where a shot comes down, from a batsman's bat, when the air takes a tenth of its speed each second.
float GetCarry(float degreesUp, float speed)
{
    // Each step takes off gravity, then drag, and only then moves the ball. The speed is
    // multiplied by 0.9992 a step, which over the 125 steps of a second leaves about 0.905 of it.
    // The result is the first point at or below the ground, so it can lie up to one step too far:
    // 0.24 metres at 30 metres a second.
    constexpr float Step = 0.008f, Drag = 0.1f, Gravity = 9.81f;
    Vector2         place{ 0, 0.6f },
        velocity = speed * Vector2(std::cos(degreesUp * RadiansPerDegree), std::sin(degreesUp * RadiansPerDegree));
    while (place.y > 0)
    {
        velocity = (velocity - Vector2(0, Gravity * Step)) * (1 - Drag * Step);
        place += velocity * Step;
    }
    return place.x;
}
}

// The tables as they ship.
class MatchTables : public testing::Test
{
protected:
    MatchTables()
        : m_Reader(GameDataReader::Instance())
    {
        (void)m_Reader.LoadData();  // other tests check these tables
        EXPECT_TRUE(m_Reader.LoadDataBasedOnMatchType()) << "build everything first: this reads what ships";
    }

    // Declared before the reader because members are initialised in this order: the engine must
    // know the baked resources before the constructor loads any table.
    Engine          m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
    GameDataReader& m_Reader;
};

TEST_F(MatchTables, TheComputerHasAnAnswerToEveryBall)
{
    // The loop below takes its cell numbers from the grid, so the test stops if the table has
    // another number of rows.
    ASSERT_EQ(m_Reader.m_BatsmanAIShot_Push.size(), static_cast<std::size_t>(BattingGrid.GetCount()));
    for (int cell = 1; cell <= BattingGrid.GetCount(); ++cell)
    {
        const Vector2 place   = BattingGrid.GetCenter(cell);
        const bool    mayMiss = !m_Reader.GetAIPossibleShotList(cell, ShotType::Defence).empty();
        for (const ShotType family : Families)
        {
            // Cells count from 1 but this lookup counts from 0, so cell 1 is asked for as 0. A
            // family without a shot passes only if the cell has a Defence entry; the check after
            // this loop forbids that entry for low, straight balls, which therefore need a shot in
            // all three families.
            const bool canHit = !m_Reader.GetShotIndices_BaseOnShotAndFootType(cell - 1, family, GetFootOf(cell)).empty();
            EXPECT_TRUE(canHit || mayMiss) << ToText(family) << " at " << place.x << " " << place.y;
        }
        // A batsman who leaves a straight one is bowled.
        EXPECT_FALSE(mayMiss && std::abs(place.x) < 0.15f && place.y < 0.75f) << place.x << " " << place.y;
    }
}

TEST_F(MatchTables, EveryDirectionOfTheStickHasAShotForEveryBall)
{
    ASSERT_EQ(m_Reader.GetBatsmanShotIndices().size(), 12u);
    // The values -1 to 10 are the twelve directions whose number is checked above; a new direction
    // needs both places changed.
    for (int direction = -1; direction <= 10; ++direction)
        for (const ShotType family : Families)
            for (const ProShotType foot : { ProShotType::Frontfoot, ProShotType::BackFrontFoot, ProShotType::Backfoot })
            {
                const std::array        directions{ static_cast<JoystickDirection>(direction) };
                const std::vector<int>& shots = m_Reader.GetShotListBaseOnDirection(directions, family);
                EXPECT_FALSE(m_Reader.GetFilterShotBaseOnFootType(shots, family, foot).empty())
                    << ToText(directions[0]) << ToText(family) << ToText(foot);
            }
}

TEST_F(MatchTables, OnlyAWellTimedLoftedShotClearsTheRope)
{
    constexpr float Rope = 81.1f, BatsmanZ = 8.8f;
    for (const BatsmanShotData* shot : m_Reader.m_Batsman_LoftShotDatas)
    {
        const float to    = (shot->projectionAngleMinY + shot->projectionAngleMaxY) / 2 * RadiansPerDegree;
        // Measures from the centre of the ground, not from the bat, so the direction matters. A
        // carry of 75 metres lands 83.8 metres out at 0 degrees, beyond the rope, but only 66.2
        // metres out at 180.
        const auto  lands = [&](float degreesUp, float speed) {
            return glm::length(Vector2(0, BatsmanZ) + GetCarry(degreesUp, speed) * Vector2(std::sin(to), std::cos(to)));
        };
        EXPECT_GT(lands(shot->perfectProjectionAngleX, shot->perfectForce), Rope) << shot->shotName;
        EXPECT_LT(lands(shot->earlyPerfectAngleX, shot->earlyPerfectForce), Rope) << shot->shotName;
        EXPECT_LT(lands(shot->lateProjectionAngleX, shot->lateForce), Rope) << shot->shotName;
    }
}

TEST_F(MatchTables, WhatPlayAsksOnEveryBallTakesNoMemory)
{
    const std::array<PlacedFielder, 2> fielders{ { { { 20, 0, 0 }, FielderType::SquareLeg2 }, { { -60, 0, 5 } } } };
    // Calls the lookups with arguments that need no heap memory themselves, since an allocation
    // made here would be counted too. Every seventh cell is enough to vary the input.
    const auto                         askAll = [&] {
        float sum = 0;
        for (int cell = 1; cell <= BattingGrid.GetCount(); cell += 7)
            for (const ShotType family : Families)
            {
                m_Reader.UpdateOpenAngleListForPlayingShots({ 0, 0, 8.8f }, Defines::BatsmanHand::kRightHand, fielders);
                m_Reader.GetAIPossibleShotType(2, BatsmanType::kBrute, Random::Play());
                m_Reader.GetShotIndices_BaseOnShotAndFootType(cell - 1, family, GetFootOf(cell));
                m_Reader.GetPossibleShots(family);
                m_Reader.GetShotListBaseOnDirection(
                    m_Reader.GetDirectionListToPlayShot(family == ShotType::Loft, Random::Play()), family);
                m_Reader.GetAllBowlerDeliveryTypesFromConfig(BowlerType::kLegSpin);
                m_Reader.getFieldInOtherLength(PresetFieldingMode::kFieldingNormal, 3, 0, 0.5f, BowlerType::kFast, 0.4f);
                sum += m_Reader.GetBatsmanShotData(BatsmanAnimation::kDuck).animSpeed;
                sum += m_Reader.GetGameDifficulty("HARD", 7).RangeReduction;
                // The lookup returns null for a rating outside all bands, so the shipped bands
                // must include 71.
                sum += m_Reader.GetTimingMeterData_ML(71)->Perfect;
            }
        return sum;
    };
    askAll();  // the lists grow once
    const std::size_t before = CountAllocations();
    // The random stream isn't reset, so this pass may choose differently from the first; the
    // capacity gained there must be enough for these choices as well.
    askAll();
    EXPECT_EQ(CountAllocations(), before);
}

// Uses rows of its own, so that changes of the game's balance don't affect it.
TEST(TableLookups, TheSameRandomisersMakeTheSameChoicesInEveryBuild)
{
    Engine          engine({});
    GameDataReader& reader                          = GameDataReader::Instance();
    // The numbers beside the shot types are weights. Balanced has 2, 1 and 1, so half of its picks
    // should be Push; Brute has 0 for Push, which leaves Loft as its only possible pick.
    reader.aIShotPickDataHolder->aIShotPickDataList = {
        { Defines::MatchType::NORMAL,
          { { Defines::AIShotPickCase::Medium,
              0,
              { { BatsmanType::kBalanced, { { ShotType::Push, 2 }, { ShotType::Stroke, 1 }, { ShotType::Loft, 1 } } },
                { BatsmanType::kBrute, { { ShotType::Push, 0 }, { ShotType::Loft, 5 } } } } } } }
    };
    Random::Play().SetSeed(3);
    std::string families;
    for (int ball = 0; ball < 32; ++ball)
        families += ToText(reader.GetAIPossibleShotType(2, BatsmanType::kBalanced, Random::Play())).front();
    // One initial per ball: 19 Push, 9 Stroke and 4 Loft, where the weights suggest 16, 8 and 8.
    // The text depends on the seed and on how many random numbers each pick draws, so a change to
    // either alters it.
    EXPECT_EQ(families, "SPPSSPSPLPPPLLPPLSSPPPPSPPSSPPPP");
    EXPECT_EQ(reader.GetAIPossibleShotType(2, BatsmanType::kBrute, Random::Play()), ShotType::Loft);
    // Case 2 finds the Medium row above, while case 3 has no row and gives None.
    EXPECT_EQ(reader.GetAIPossibleShotType(3, BatsmanType::kBrute, Random::Play()), ShotType::None);

    reader.m_BowlerGridsAndFields_Fast = { { 4, {}, { 1, 2 }, {}, {}, 4, 1, 1 },
                                           { 7, {}, { 3, 4, 5 }, {}, {}, 2, 1, 1 },
                                           { 1, {}, { 6, 7, 8 }, {}, {}, 1, 1, 8 } };
    // Builds one digit per draw from 0 to 1 in tenths, so a position in the text is the draw: in
    // the first text below, position 8 is a draw of 0.8 and gives field 7. This works only while
    // field numbers have one digit.
    const auto getFields               = [&](int bouncers, float part) {
        std::string fields;
        for (int ball = 0; ball <= 10; ++ball)
            fields += std::to_string(reader.getFieldInOtherLength(PresetFieldingMode::kFieldingAttacking, 1, bouncers, part,
                                                                                BowlerType::kFast, static_cast<float>(ball) / 10));
        return fields;
    };
    EXPECT_EQ(getFields(0, 0.15f), "33333344788");  // length 4 has the current field
    EXPECT_EQ(getFields(0, 0.81f), "36666677788");
    // Fields 3 and 4, which took eight of the eleven draws without a bouncer, are gone; only the
    // row with 6, 7 and 8 is left.
    EXPECT_EQ(getFields(1, 0.15f), "66666677788");  // one bouncer is enough
}

TEST(TableLookups, BandsHoldWhatTheySay)
{
    Engine          engine({});
    GameDataReader& reader         = GameDataReader::Instance();
    reader.m_GameDifficulty        = { { "EASY" }, { "HARD" } };
    // The second number is the lower end of a band, which runs to the next row of the same type.
    // HARD at 6.5 therefore gets the row of 5, and at 8 exactly the row of 8. A rate below all
    // rows, such as -1, gets the first HARD row.
    reader.m_GameDifficultyNew     = { { { "HARD" }, 8 }, { { "EASY" }, 5 }, { { "HARD" }, 5 }, { { "HARD" }, 0 } };
    // Here the bands rise instead of fall, and 80 stays in the last one, which has no upper end.
    reader.m_GameDifficultyNewTest = { { { "HARD" }, 0 }, { { "EASY" }, 0 }, { { "HARD" }, 50 } };
    // The lower end belongs to a band and the upper end doesn't: 50 falls in the second row, and
    // 101 in none.
    reader.m_TimingMeterML         = { { 0, 50 }, { 50, 101 } };
    reader.m_TimingMeterMod_ML     = { { BatsmanType::kBrute, ShotType::Push }, { BatsmanType::kDefensive, ShotType::Push } };

    EXPECT_EQ(reader.GetGameDifficulty("EXPERT").Type, "HARD");
    EXPECT_EQ(reader.GetGameDifficulty("?").Type, "EASY");
    EXPECT_EQ(reader.GetGameDifficulty("HARD", 6.5f).RunRate, 5);
    EXPECT_EQ(reader.GetGameDifficulty("HARD", 8).RunRate, 8);
    EXPECT_EQ(reader.GetGameDifficulty("HARD", -1).RunRate, 8);
    EXPECT_EQ(reader.GetGameDifficulty_Test("HARD", 49.5f).Confidence, 0);
    EXPECT_EQ(reader.GetGameDifficulty_Test("HARD", 80).Confidence, 50);
    EXPECT_EQ(reader.GetTimingMeterData_ML(50)->ratingMin, 50);
    EXPECT_EQ(reader.GetTimingMeterData_ML(101), nullptr);
    // No row is for Defence, so the last row is returned, although the first one matches the
    // batsman's type.
    EXPECT_EQ(reader.GetTimingMeterModData_ML(ShotType::Defence, BatsmanType::kBrute)->BatsmanCategory,
              BatsmanType::kDefensive);
}
