/*
 * Turns bones from their forward direction towards a place by the shortest way. LookAt first
 * limits the direction as seen from the head, and then turns body, head and eyes in this order,
 * each by its part of the way that still remains.
 */
#include "engine/animation/LookAt.h"

#include "engine/scenes/Transform.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float HalfTurnDegrees = 180;

Quaternion FindTurn(const Transform& bone, Vector3 target, float part, float largestDegrees)
{
    const Vector3 way  = target - bone.GetPosition();
    const Vector3 from = bone.GetForward();
    const Vector3 axis = glm::cross(from, way);
    // Without an axis there is nothing to normalize: the target is straight ahead, exactly behind,
    // or at the bone itself.
    if (GetIsSamePlace(axis, Zero))
        return NoRotation;

    const float angle = std::atan2(glm::length(axis), glm::dot(from, way));
    return glm::angleAxis(std::min(angle * part, largestDegrees * RadiansPerDegree), glm::normalize(axis));
}
}

void LookAt(Transform& body, Transform& head, std::span<Transform* const> eyes, Vector3 target, const LookWeights& weights)
{
    // Found before any bone turns, because turning the body may move the head. A clamp of 0.5
    // allows 90 degrees to each side.
    const Vector3 direction = FindTurn(head, target, 1, (1 - weights.clamp) * HalfTurnDegrees) * head.GetForward();

    const auto turn = [&](Transform& bone, float weight) {
        // Aims each bone along the same direction from its own position, so that their looks are
        // parallel.
        TurnTowards(bone, bone.GetPosition() + direction, weights.overall * weight, HalfTurnDegrees);
    };
    turn(body, weights.body);
    turn(head, weights.head);
    for (Transform* eye : eyes)
        turn(*eye, weights.eyes);
}

void TurnTowards(Transform& bone, Vector3 target, float part, float largestDegrees)
{
    bone.SetRotation(FindTurn(bone, target, part, largestDegrees) * bone.GetRotation());
}
