/*
 * Bends a limb of two bones with the law of cosines. BendLimb calculates where the joint must
 * stand between the start and the target, turns the upper bone until the joint is there, and then
 * turns the lower bone towards the target. The upper bone goes first because it carries the
 * others, whose positions are read again afterwards.
 */
#include "engine/animation/Limb.h"

#include "engine/scenes/Transform.h"

#include <algorithm>
#include <cmath>

namespace
{
// The shortest turn; both directions have length 1.
Quaternion TurnBetween(Vector3 from, Vector3 to)
{
    // Normalizing 1 + cosine and the sine along the axis gives the cosine and sine of half the
    // angle, as a quaternion needs.
    return glm::normalize(Quaternion(1 + glm::dot(from, to), glm::cross(from, to)));
}

void TurnBone(Transform& bone, Vector3 end, Vector3 target)
{
    const Vector3 from = end - bone.GetPosition(), to = target - bone.GetPosition();
    if (glm::length(from) > 1e-4f && glm::length(to) > 1e-4f)
        bone.SetRotation(TurnBetween(glm::normalize(from), glm::normalize(to)) * bone.GetRotation());
}
}

void BendLimb(Transform& upper, Transform& lower, Transform& end, Vector3 target)
{
    constexpr float AlmostStretched = 0.998f;  // completely stretched limbs jump when they bend

    const Vector3 from = upper.GetPosition(), joint = lower.GetPosition();
    const float   first = glm::distance(from, joint), second = glm::distance(joint, end.GetPosition());
    const Vector3 way      = target - from;
    const float   wanted   = glm::length(way);
    // Bones of 0.3 and 0.25 can reach from 0.06 to 0.5489; other distances are moved to the nearer
    // limit.
    const float   distance = std::clamp(wanted, std::abs(first - second) + 0.01f, (first + second) * AlmostStretched);
    if (wanted < 1e-4f)
        return;

    const Vector3    along   = way / wanted;
    // The joint's offset at right angles to the way, which keeps the elbow or knee on its side.
    const Vector3    aside   = joint - from - along * glm::dot(joint - from, along);
    const float      isBent  = glm::length(aside);
    // With bones of 0.3 and 0.25 and a distance of 0.4, the joint stands 0.234 along the way and
    // 0.187 beside it.
    const float      onWay   = (first * first - second * second + distance * distance) / (2 * distance);
    const float      offWay  = isBent > 1e-4f ? std::sqrt(std::max(0.0f, first * first - onWay * onWay)) / isBent : 0;
    const Quaternion endTurn = end.GetRotation();
    TurnBone(upper, joint, from + along * onWay + aside * offWay);
    TurnBone(lower, end.GetPosition(), from + along * distance);
    // Both turns have carried the end along, so its own rotation is restored.
    end.SetRotation(endTurn);
}
