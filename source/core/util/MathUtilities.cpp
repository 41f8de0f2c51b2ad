#include "core/util/MathUtilities.h"

namespace
{
// In degrees; 0 if one of the vectors has no length.
float GetAngleBetween(Vector3 a, Vector3 b)
{
    const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)) * DegreesPerRadian;
}

// Halves are rounded to the even number, as processors do by default.
int Round(float value)
{
    return static_cast<int>(std::nearbyint(value));
}
}

float MathUtilities::GetDistanceExcludingYAxis(Vector3 a, Vector3 b)
{
    return glm::length(Vector2(b.x - a.x, b.z - a.z));
}

double MathUtilities::GetDistanceExcludingYAxis(DoubleVector3 a, DoubleVector3 b)
{
    return glm::length(glm::dvec2(b.x - a.x, b.z - a.z));
}

float MathUtilities::GetTimeTakenToTravel(Vector3 from, Vector3 to, float speed, float distanceOffset, float timeOffset)
{
    return (GetDistanceExcludingYAxis(from, to) - distanceOffset) / speed + timeOffset;
}

double MathUtilities::GetTimeTakenToTravel(DoubleVector3 from, DoubleVector3 to, double speed, double distanceOffset,
                                           double timeOffset)
{
    return (GetDistanceExcludingYAxis(from, to) - distanceOffset) / speed + timeOffset;
}

Vector3 MathUtilities::getPosToMove(Vector3 from, Vector3 target, float distanceOffset)
{
    const float distance = GetDistanceExcludingYAxis(from, target);
    const float part     = distance > 0 ? Clamp01(1 - distanceOffset / distance) : 0;
    return { from.x + (target.x - from.x) * part, 0, from.z + (target.z - from.z) * part };
}

DoubleVector3 MathUtilities::ProjectPointOnLine(DoubleVector3 linePoint, DoubleVector3 direction, DoubleVector3 point)
{
    return linePoint + direction * glm::dot(point - linePoint, direction);
}

DoubleVector3 MathUtilities::ProjectPointOnLineSegment(DoubleVector3 from, DoubleVector3 to, DoubleVector3 point)
{
    const DoubleVector3 line    = to - from;
    const double        squared = glm::dot(line, line);
    return squared > 0 ? from + line * std::clamp(glm::dot(point - from, line) / squared, 0.0, 1.0) : from;
}

float MathUtilities::GetSignedAngleOfRotation(Quaternion from, Quaternion to, Vector3 axis)
{
    const Quaternion turn        = to * glm::inverse(from);
    const Vector3    turnsBy     = { turn.x, turn.y, turn.z };  // the axis, multiplied by the sine of half the angle
    const float      angle       = 2 * std::atan2(glm::length(turnsBy), turn.w) * DegreesPerRadian;
    const float      signedAngle = GetAngleBetween(axis, turnsBy) > 90 ? -angle : angle;

    const float turned = signedAngle - std::floor(signedAngle / 360) * 360;
    return turned > 180 ? turned - 360 : turned;
}

float MathUtilities::GetSignedAngleBetweenVectors(Vector3 from, Vector3 to)
{
    const Vector3 direction = to - from;
    const float   angle     = GetAngleBetween(from, direction);
    return glm::cross(from, direction).y > 0 ? -angle : angle;
}

bool MathUtilities::IsObjectFacingEachOther(Vector3 from, Quaternion rotation, Vector3 place)
{
    const Vector3 away = from - place;
    return glm::length(away) <= 1e-5f || glm::dot(away, rotation * Forward) <= 0;
}

int MathUtilities::getRandomFromRange(float randomiser, int start, int end)
{
    // An empty range returns its start.
    const int last = std::max(start, end - 1);
    return std::clamp(start + Round(static_cast<float>(end - start - 1) * randomiser), start, last);
}

float MathUtilities::getRandomFromRange(float randomiser, float start, float end)
{
    return std::max(start, std::min(start + (end - start) * randomiser, end));
}

int MathUtilities::getIndexFromList(float randomiser, int count)
{
    return std::clamp(Round(static_cast<float>(count) * randomiser - 1), 0, count - 1);
}
