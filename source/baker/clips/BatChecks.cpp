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

Vector3 GetFromBone(Vector3 place, Vector3 from, Vector3 to)
{
    const Vector3 way = to - from;
    return place - from - way * Clamp01(glm::dot(place - from, way) / glm::dot(way, way));
}
}

float GetBatInGround(const SolvedPose& pose)
{
    return -std::min(GetPlaceOnBat(pose, -HalfWidth, Toe).y, GetPlaceOnBat(pose, HalfWidth, Toe).y);
}

Vector3 GetWayOutOfLegs(const SolvedPose& pose)
{
    constexpr float ThighRadius = 0.085f, PadRadius = 0.095f;
    constexpr int   PlacesOnBlade = 9;

    const auto place = [&](Bone bone, Side side) {
        return pose.places[static_cast<std::size_t>(Skeleton::OnSide(bone, side))];
    };
    Vector3    wayOut = Zero;
    const auto check  = [&](Vector3 fromBone, float radius) {
        const float distance = glm::length(fromBone);
        if (radius - distance > glm::length(wayOut))
            wayOut = fromBone * ((radius - distance) / std::max(distance, 1e-4f));
    };
    for (int i = 0; i < PlacesOnBlade; ++i)
    {
        const Vector3 blade =
            GetPlaceOnBat(pose, 0, Lerp(BladeTop, Toe, static_cast<float>(i) / static_cast<float>(PlacesOnBlade - 1)));
        for (const Side side : { Side::Right, Side::Left })
        {
            const Vector3 hip = place(Bone::RightThigh, side), knee = place(Bone::RightShin, side),
                          ankle = place(Bone::RightFoot, side);
            check(GetFromBone(blade, hip, knee), ThighRadius);
            check(GetFromBone(blade, knee, ankle), PadRadius);
        }
    }
    return wayOut;
}

bool GetIsBatInTheWay(const SolvedPose& pose, Vector3 ball, Vector3 direction)
{
    constexpr std::array HalfSize{ 0.225f, 0.35f, 0.2f };  // across, along and through the blade

    const Quaternion toBat = glm::inverse(pose.batTurn);
    const Vector3    from = toBat * (ball - GetPlaceOnBat(pose, 0, MiddleOfBlade)), way = toBat * direction;
    float            enters = -1e9f, leaves = 1e9f;
    for (int axis = 0; axis < 3; ++axis)
    {
        const float half = HalfSize[static_cast<std::size_t>(axis)];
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
    return enters <= leaves;
}
