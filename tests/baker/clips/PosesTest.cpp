#include "baker/cast/ShirtText.h"
#include "baker/clips/ClipChecks.h"
#include "baker/clips/PoseCurve.h"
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

// With a straight blend, a bowler would throw the ball, and both feet would slide over the grass.
TEST(Poses, BetweenTwoOfThemArmsSwingAndFeetStepInTurn)
{
    BodyPose from = GetStandingPose(), to = from;
    to.place.z         = 0.3f;
    from.arms[0].elbow = to.arms[0].elbow = Right;
    StretchArm(from, Side::Right, -Forward);
    StretchArm(to, Side::Right, Up);

    const PoseCurve curve({ { 0, from }, { 0.6f, to } }, false);
    for (float seconds = 0; seconds < 0.6f; seconds += 0.05f)
    {
        const SolvedPose pose = Solve(curve.GetAt(seconds));
        EXPECT_GT(glm::distance(PlaceOf(pose, Bone::RightUpperArm), PlaceOf(pose, Bone::RightHand)), 0.53f) << seconds;
        EXPECT_LT(std::min(GetSoleHeight(pose, Side::Right), GetSoleHeight(pose, Side::Left)), 0.025f) << seconds;
    }
}

// The build only finds faulty clips if this report works.
TEST(Poses, TheReportNamesWhatIsWrongWithAClip)
{
    struct Case
    {
        std::string problem;
        void (*spoil)(BodyPose& pose, float key);
    };
    const Case cases[] = {
        { "", [](BodyPose&, float) {} },
        { "shoe slides", [](BodyPose& pose, float key) { pose.place.z = key * 0.03f; } },
        { "shoe floats", [](BodyPose& pose, float) { pose.hips.y += 0.08f; } },
        { "right hand misses", [](BodyPose& pose, float) { pose.arms[0].hand.x = 1.2f; } },
        { "right hand jumps", [](BodyPose& pose, float key) { pose.arms[0].hand.y = key < 5 ? 1 : 1.6f; } },
        { "bat goes through him",
          [](BodyPose& pose, float) { pose.bat = { .isHeld = 1, .handle = { 0, 1.2f, 0.3f }, .toToe = -Forward }; } },
    };
    for (const Case& c : cases)
    {
        std::vector<BodyPose> poses(10, GetStandingPose());
        for (std::size_t key = 0; key < poses.size(); ++key)
            c.spoil(poses[key], static_cast<float>(key));
        const std::string report = testing::PrintToString(CheckClip({}, {}, poses));
        EXPECT_NE(report.find(c.problem.empty() ? "{}" : c.problem), std::string::npos) << c.problem << ": " << report;
    }
}

// The match writes a name by giving the mesh as many places as it has vertices; any other number is refused.
TEST(ShirtText, TenLettersAndTheDigitsFillTheMesh)
{
    std::map<std::string, std::size_t> places;
    for (const UVMapping& glyph : ShirtText::GetGlyphs())
        places[glyph.letter] = glyph._uv.size();
    const std::size_t name = places["A"] * ShirtText::LettersOfName;

    EXPECT_EQ(places.size(), 26u + 2 + 30);
    EXPECT_EQ(ShirtText::Sculpt(ShirtText::Number::OneDigit).mesh.vertices.size(), name + places["S7"]);
    EXPECT_EQ(ShirtText::Sculpt(ShirtText::Number::TwoDigits).mesh.vertices.size(), name + places["DL7"] + places["DR0"]);
}
