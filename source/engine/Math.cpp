/*
 * Implements the rotations, comparisons and interpolation for the left-handed world of Math.h.
 * Angles are in degrees outside and radians inside, and the two Euler functions must keep the same
 * order of axes to undo each other.
 */
#include "engine/Math.h"

#include <algorithm>
#include <cmath>

namespace
{
// The square of 0.00001, so that comparing distances needs no root.
constexpr float SamePlaceSquaredDistance = 9.99999944e-11f;

// Beyond this the direction is straight up or down, and yaw and roll turn about the same axis.
constexpr float GimbalLockSine = 0.99999f;
}

Quaternion FromEulerDegrees(Vector3 pitchYawRoll)
{
    const Vector3 radians = pitchYawRoll * RadiansPerDegree;
    return glm::angleAxis(radians.y, Up) * glm::angleAxis(radians.x, Right) * glm::angleAxis(radians.z, Forward);
}

Vector3 ToEulerDegrees(Quaternion rotation)
{
    const Vector3 forward = rotation * Forward;
    // Rounding can push the sine slightly past 1, where asin would give NaN.
    const float   pitch   = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
    if (std::abs(forward.y) > GimbalLockSine)
    {
        // Forward has almost no horizontal part here, so yaw is read from the right axis, and roll
        // is set to 0 because yaw contains it.
        const Vector3 right = rotation * Right;
        return Vector3(pitch, std::atan2(-right.z, right.x), 0) * DegreesPerRadian;
    }

    const Vector3 right = rotation * Right;
    const Vector3 up    = rotation * Up;
    return Vector3(pitch, std::atan2(forward.x, forward.z), std::atan2(right.y, up.y)) * DegreesPerRadian;
}

Quaternion LookRotation(Vector3 direction, Vector3 up)
{
    if (GetIsSamePlace(direction, Zero))
        return NoRotation;

    const Vector3 forward = glm::normalize(direction);
    Vector3       right   = glm::cross(up, forward);
    // `up` is parallel to the direction, so their cross product has no length to normalize.
    // Forward replaces it; if the direction lies along that too, Right is certain to be
    // perpendicular.
    if (GetIsSamePlace(right, Zero))
        right = glm::cross(Forward, forward);
    if (GetIsSamePlace(right, Zero))
        right = Right;
    right = glm::normalize(right);
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

bool GetIsSamePlace(Vector3 a, Vector3 b)
{
    const Vector3 difference = a - b;
    return glm::dot(difference, difference) < SamePlaceSquaredDistance;
}

bool GetIsFinite(Vector3 vector)
{
    return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float largestStep)
{
    const Vector3 way      = to - from;
    const float   distance = glm::length(way);
    // Never overshoots: from 0 to 10 with a step of 3 gives 3, and from 9 it gives 10.
    return distance <= largestStep || distance == 0 ? to : from + way / distance * largestStep;
}

float MoveTowards(float from, float to, float largestStep)
{
    return std::abs(to - from) <= largestStep ? to : from + std::copysign(largestStep, to - from);
}

float Clamp01(float value)
{
    return std::clamp(value, 0.0f, 1.0f);
}

float Lerp(float from, float to, float part)
{
    return from + (to - from) * Clamp01(part);
}

Color Lerp(const Color& from, const Color& to, float part)
{
    return { Lerp(from.red, to.red, part), Lerp(from.green, to.green, part), Lerp(from.blue, to.blue, part),
             Lerp(from.alpha, to.alpha, part) };
}
