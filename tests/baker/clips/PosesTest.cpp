#include "baker/cast/ShirtText.h"
#include "baker/clips/PoseSolver.h"

#include <gtest/gtest.h>

namespace
{
Vector3 PlaceOf(const SolvedPose& pose, Bone bone)
{
    return pose.places[static_cast<std::size_t>(bone)];
}
}

// The match mirrors half of its clips, so both halves of a body must bend alike.
TEST(Poses, HandsAndFeetGetWhereThePoseWantsThemAlsoMirrored)
{
    BodyPose pose             = GetStandingPose();
    pose.hips                 = { 0.05f, 0.80f, 0.1f };
    pose.hipsTurn             = { 20, 15, 5 };
    pose.arms[0].hand         = { 0.45f, 1.3f, 0.3f };
    pose.legs[1].foot         = { -0.2f, 0.088f, 0.4f };
    const SolvedPose solved   = Solve(pose);
    const SolvedPose mirrored = Solve(Mirror(pose));

    EXPECT_LT(glm::distance(PlaceOf(solved, Bone::RightHand), pose.arms[0].hand), 1e-3f);
    EXPECT_LT(glm::distance(PlaceOf(solved, Bone::LeftFoot), pose.legs[1].foot), 1e-3f);
    for (std::size_t i = 0; i < BoneCount; ++i)
    {
        const Bone bone = static_cast<Bone>(i);
        EXPECT_LT(glm::distance(PlaceOf(mirrored, Skeleton::GetMirrored(bone)), MirrorX(PlaceOf(solved, bone))), 1e-3f)
            << Skeleton::Get(bone).path;
    }
}

// The match writes a name by giving the mesh as many places as it has vertices; any other number is refused.
TEST(ShirtText, TenLettersAndTheDigitsFillTheMesh)
{
    std::map<std::string, std::size_t> places;
    for (const GameDataReader::UVMapping& glyph : ShirtText::GetGlyphs())
        places[glyph.letter] = glyph._uv.size();
    const std::size_t name = places["A"] * ShirtText::LettersOfName;

    EXPECT_EQ(places.size(), 26u + 2 + 30);
    EXPECT_EQ(ShirtText::Sculpt(ShirtText::Number::OneDigit).mesh.vertices.size(), name + places["S7"]);
    EXPECT_EQ(ShirtText::Sculpt(ShirtText::Number::TwoDigits).mesh.vertices.size(), name + places["DL7"] + places["DR0"]);
}
