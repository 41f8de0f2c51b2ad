/*
 * Checks the arcs that FieldGaps reports as free of fielders, seen from the striker. Fielders are
 * placed by angle and distance and passed to Update; the arcs are then read for Stroke, which the
 * men at 20 metres close, and for Loft, which those at 65 metres close. Worked fields fix exact
 * numbers, and random ones check that no man stands inside an arc.
 */
#include "data/tables/FieldGaps.h"

#include "engine/Random.h"

#include <gtest/gtest.h>

using Defines::BatsmanHand;
using Defines::ShotType;

namespace
{
constexpr Vector3 Striker{ 0, 0, 8.8f };

// `degrees` are from the striker's view, 90 on his leg side.
Vector3 GetPlace(BatsmanHand hand, float degrees, float metres)
{
    // Mirroring x lets one angle serve both hands: 90 degrees at 20 metres is (20, 0, 8.8) for a
    // right-hander and (-20, 0, 8.8) for a left-hander.
    const float toLeg = hand == BatsmanHand::kRightHand ? 1.0f : -1.0f;
    return Striker + metres * Vector3(toLeg * std::sin(degrees * RadiansPerDegree), 0, std::cos(degrees * RadiansPerDegree));
}

std::string ToText(std::span<const AngleData> gaps)
{
    std::string text;
    for (const AngleData& gap : gaps)
        text += std::to_string(std::lround(gap.minAngle)) + "-" + std::to_string(std::lround(gap.maxAngle)) + " ";
    return text;
}
}

TEST(FieldGaps, NobodyStandsInAGap)
{
    struct Case
    {
        const char*        field;
        std::vector<float> inner, outer;
        std::string        innerGaps, outerGaps;
    };
    // A man closes about 15 degrees either side in the inner ring and 25 in the outer: 60 and 100
    // leave 75-85, too narrow to list, while 100 and 141 leave 115-126. An arc across 0 is listed
    // in two parts.
    const Case cases[] = {
        { "nobody", {}, {}, "", "0-360 " },
        { "one behind the keeper", { 5 }, { 0 }, "20-350 ", "25-335 " },
        { "two who overlap", { 90 }, { 100, 140 }, "105-360 0-75 ", "165-360 0-75 " },
        { "both sides of the line, the narrower part second", { 14, 346 }, { 340, 20 }, "29-332 ", "45-316 " },
        { "ten degrees are no gap, eleven are one", { 60, 100, 141 }, {}, "115-126 156-360 0-45 ", "0-360 " },
    };
    for (const Case& c : cases)
        for (const BatsmanHand hand : { BatsmanHand::kRightHand, BatsmanHand::kLeftHand })
        {
            SCOPED_TRACE(c.field);
            std::vector<PlacedFielder> fielders;
            for (const float angle : c.inner)
                fielders.push_back({ GetPlace(hand, angle + 0.2f, 20) });
            for (const float angle : c.outer)
                fielders.push_back({ GetPlace(hand, angle + 0.2f, 65) });
            FieldGaps gaps;
            gaps.Update(Striker, hand, fielders);
            EXPECT_EQ(ToText(gaps.GetOpenAngles(ShotType::Stroke)), c.innerGaps);
            EXPECT_EQ(ToText(gaps.GetOpenAngles(ShotType::Loft)), c.outerGaps);
        }

    Random random(7);
    for (int field = 0; field < 2000; ++field)
    {
        const BatsmanHand            hand = field % 2 ? BatsmanHand::kLeftHand : BatsmanHand::kRightHand;
        std::array<float, 9>         angles{};
        std::array<PlacedFielder, 9> fielders;
        for (std::size_t i = 0; i < angles.size(); ++i)
        {
            angles[i]   = random.Float(0, 360);
            fielders[i] = { GetPlace(hand, angles[i], i % 2 ? 20.0f : 65.0f) };
        }
        FieldGaps gaps;
        gaps.Update(Striker, hand, fielders);
        // Odd men stand at 20 metres and even ones at 65, so each is checked against his own ring.
        // The comparison is strict, as an arc may end exactly at a man.
        for (std::size_t i = 0; i < angles.size(); ++i)
            for (const AngleData& gap : gaps.GetOpenAngles(i % 2 ? ShotType::Stroke : ShotType::Loft))
                EXPECT_FALSE(gap.minAngle < angles[i] && angles[i] < gap.maxAngle) << angles[i] << " in " << gap.minAngle;
    }
}
