#include "core/util/MathUtilities.h"

#include <gtest/gtest.h>

using namespace MathUtilities;

TEST(MathUtilities, AChoiceOfTheMatchIsTheSameOnEveryDevice)
{
    struct Case
    {
        int         count;
        std::string indices;
    };
    // What 0, 1/16 ... 16/16 choose of a list: halves go to the even neighbour.
    const Case cases[] = {
        { 1, "00000000000000000" }, { 2, "00000000000001111" }, { 3, "00000000011111222" },
        { 4, "00000001112222233" }, { 5, "00000111222233344" }, { 8, "00001222344456667" },
    };
    for (const Case& c : cases)
    {
        std::string indices;
        for (int i = 0; i <= 16; ++i)
            indices += std::to_string(getIndexFromList(static_cast<float>(i) / 16, c.count));
        EXPECT_EQ(indices, c.indices) << c.count;
    }

    for (int count = 2; count <= 300; ++count)
        for (int index = 0; index + 1 < count; ++index)
        {
            const float between  = (static_cast<float>(index) + 1.5f) / static_cast<float>(count);
            const int   chosen   = getIndexFromList(between, count);
            const float distance = std::abs(static_cast<float>(count) * between - 1 - static_cast<float>(chosen));
            EXPECT_TRUE(distance < 0.5f || (distance == 0.5f && chosen % 2 == 0)) << index << " of " << count;
        }

    EXPECT_EQ(getRandomFromRange(0.5f, 0, 6), 2);
    EXPECT_EQ(getRandomFromRange(0.5f, 0, 7), 3);
    EXPECT_EQ(getRandomFromRange(1.0f, 10, 12), 11);
    EXPECT_EQ(getRandomFromRange(0.7f, 4, 4), 4);
    EXPECT_EQ(getRandomFromRange(0.7f, 0.9f, 0.88f), 0.9f);
}

TEST(MathUtilities, FieldersRunTheShortestWayOnTheGround)
{
    EXPECT_FLOAT_EQ(GetTimeTakenToTravel(Vector3(0), Vector3(10, 3, 0), 5, 2, 0.5f), 2.1f);
    EXPECT_EQ(getPosToMove({ 0, 1, 0 }, { 10, 1, 0 }, 4), Vector3(6, 0, 0));
    EXPECT_EQ(getPosToMove({ 0, 1, 0 }, { 10, 1, 0 }, 12), Vector3(0));
    EXPECT_EQ(getPosToMove({ 2, 1, 3 }, { 2, 0, 3 }, 0), Vector3(2, 0, 3));

    const DoubleVector3 from(0), to(10, 0, 0);
    EXPECT_EQ(ProjectPointOnLineSegment(from, to, { 5, 0, 3 }), DoubleVector3(5, 0, 0));
    EXPECT_EQ(ProjectPointOnLineSegment(from, to, { -2, 0, 1 }), from);
    EXPECT_EQ(ProjectPointOnLineSegment(from, to, { 12, 0, 1 }), to);
}

TEST(MathUtilities, TurnsHaveTheirShorterSide)
{
    const auto turn = [](float degrees) { return FromEulerDegrees({ 0, degrees, 0 }); };
    EXPECT_NEAR(GetSignedAngleOfRotation(turn(20), turn(110), Up), 90, 1e-3);
    EXPECT_NEAR(GetSignedAngleOfRotation(turn(20), turn(110), -Up), -90, 1e-3);
    EXPECT_NEAR(GetSignedAngleOfRotation(turn(0), turn(270), Up), -90, 1e-3);
    EXPECT_NEAR(GetSignedAngleBetweenVectors({ 0, 0, 9 }, { 5, 0, 9 }), -90, 1e-3);
    EXPECT_TRUE(IsObjectFacingEachOther({ 0, 0, 5 }, turn(180), Vector3(0)));
    EXPECT_FALSE(IsObjectFacingEachOther({ 0, 0, 5 }, turn(0), Vector3(0)));
}
