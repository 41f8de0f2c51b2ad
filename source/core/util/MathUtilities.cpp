#include "core/util/MathUtilities.h"

namespace
{
// Degrees; 0 if one of them has no length.
float GetAngleBetween(Vector3 a, Vector3 b)
{
    const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)) * DegreesPerRadian;
}

// Halves go to the even neighbour, which is how processors round unless told otherwise.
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

float MathUtilities::GetSignedAngleBetweenVectors(Vector3 from, Vector3 to)
{
    const Vector3 direction = to - from;
    const float   angle     = GetAngleBetween(from, direction);
    return glm::cross(from, direction).y > 0 ? -angle : angle;
}

int MathUtilities::getRandomFromRange(float randomiser, int start, int end)
{
    // An empty range has only its start.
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
