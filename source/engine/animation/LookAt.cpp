#include "engine/animation/LookAt.h"

#include "engine/scenes/Transform.h"

#include <algorithm>
#include <cmath>

void TurnTowards(Transform& bone, Vector3 target, float part, float largestDegrees)
{
    const Vector3 way  = target - bone.GetPosition();
    const Vector3 from = bone.GetForward();
    const Vector3 axis = glm::cross(from, way);
    if (GetIsSamePlace(axis, Zero))
        return;

    const float angle   = std::atan2(glm::length(axis), glm::dot(from, way));
    const float largest = largestDegrees * RadiansPerDegree;
    bone.SetRotation(glm::angleAxis(std::min(angle * part, largest), glm::normalize(axis)) * bone.GetRotation());
}
