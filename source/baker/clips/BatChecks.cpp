/*
 * Measures what is wrong with the place of a bat in a pose: hands that miss the handle, a toe
 * below the ground, a blade inside the body, or a box that a ball's line misses. GetMissingReach
 * solves its pose itself, while the other checks take one that is already solved. Those derive
 * their points from the solved place and turn of the bat, and nothing is kept between calls.
 */
#include "baker/clips/BatChecks.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float BladeTop = 0.30f, MiddleOfBlade = 0.56f, Toe = 0.853f, HalfWidth = 0.054f;

Vector3 GetPlaceOnBat(const SolvedPose& pose, float across, float fromHandle)
{
    return pose.batPlace + pose.batTurn * Vector3(across, -fromHandle, 0);
}

// The vector to `place` from the nearest point between two joints. Clamping keeps that point
// between them, so a limb has round ends. The joints must not coincide, as their squared distance
// is the divisor.
Vector3 GetFromBone(Vector3 place, Vector3 from, Vector3 to)
{
    const Vector3 way = to - from;
    return place - from - way * Clamp01(glm::dot(place - from, way) / glm::dot(way, way));
}
}

Vector3 GetMissingReach(const BodyPose& pose)
{
    const SolvedPose solved = Solve(pose);
    const float      miss   = std::max(solved.handMisses[0], solved.handMisses[1]);
    // Misses of up to 2 mm count as a grip.
    return miss > 0.002f ? glm::normalize(pose.bat.handle - GetMiddleOfShoulders(pose)) * miss : Zero;
}

float GetBatInGround(const SolvedPose& pose)
{
    // A tilted blade has one lower corner, which decides. The result is negative while the toe is
    // in the air.
    return -std::min(GetPlaceOnBat(pose, -HalfWidth, Toe).y, GetPlaceOnBat(pose, HalfWidth, Toe).y);
}

Vector3 GetWayOutOfBody(const SolvedPose& pose)
{
    constexpr float ThighRadius = 0.085f, PadRadius = 0.095f, TrunkRadius = 0.15f, HelmetRadius = 0.15f, GloveRadius = 0.04f;
    constexpr int   PlacesOnBat = 14;

    const auto    place  = [&](Bone bone, Side side = Side::Right) { return pose.GetPlace(bone, side); };
    const Vector3 helmet = place(Bone::Head) + pose.turns[static_cast<std::size_t>(Bone::Head)] * Vector3(0, 0.07f, 0.03f);
    Vector3       wayOut = Zero;
    const auto    check  = [&](Vector3 fromBone, float radius) {
        const float distance = glm::length(fromBone);
        // Keeps the deepest overlap instead of adding them up: 0.10 from a bone with radius 0.15
        // gives a push of 0.05.
        if (radius - distance > glm::length(wayOut))
            wayOut = fromBone * ((radius - distance) / std::max(distance, 1e-4f));
    };
    for (int i = 0; i < PlacesOnBat; ++i)
    {
        const float   along = Toe * static_cast<float>(i) / static_cast<float>(PlacesOnBat - 1);
        const Vector3 bat   = GetPlaceOnBat(pose, 0, along);
        check(bat - helmet, HelmetRadius + (along < BladeTop ? GloveRadius : 0));
        check(GetFromBone(bat, place(Bone::Root), glm::mix(place(Bone::Chest), place(Bone::Neck), 0.5f)), TrunkRadius);
        for (const Side side : { Side::Right, Side::Left })
        {
            check(GetFromBone(bat, place(Bone::RightThigh, side), place(Bone::RightShin, side)), ThighRadius);
            check(GetFromBone(bat, place(Bone::RightShin, side), place(Bone::RightFoot, side)), PadRadius);
        }
    }
    return wayOut;
}

bool GetIsBatInTheWay(const SolvedPose& pose, Vector3 ball, Vector3 direction)
{
    constexpr std::array HalfSize{ 0.225f, 0.35f, 0.2f };  // across, along and through the blade

    const Quaternion toBat = glm::inverse(pose.batTurn);
    // In the bat's own axes the box is upright, so each axis can be tested alone.
    const Vector3    from = toBat * (ball - GetPlaceOnBat(pose, 0, MiddleOfBlade)), way = toBat * direction;
    float            enters = -1e9f, leaves = 1e9f;
    for (int axis = 0; axis < 3; ++axis)
    {
        const float half = HalfSize[static_cast<std::size_t>(axis)];
        // A line parallel to these two faces never crosses them, and dividing by its way would
        // fail.
        if (std::abs(way[axis]) < 1e-5f)
        {
            if (std::abs(from[axis]) > half)
                return false;
            continue;
        }
        const float a = (-half - from[axis]) / way[axis], b = (half - from[axis]) / way[axis];
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    // The line is in the box from its last entry to its first exit: 1 to 3 on one axis and 2 to 4
    // on another leave 2 to 3.
    return enters <= leaves;
}
