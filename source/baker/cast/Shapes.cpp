/*
 * Describes solids by their distance: negative inside, 0 on the surface and positive outside.
 * Simple solids are blended with Join and Carve, and DirectionOut and MoveOnto measure slopes to
 * find the surface of any such Shape. A Loft is a solid whose cross-section changes along an axis;
 * GetDistance and GetPlace both read its table through GetSection, so they describe the same
 * surface.
 */
#include "baker/cast/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
constexpr float ProbeStep = 0.002f;  // for measuring slopes; smaller than all details

Vector3 SlopeAt(const Shape& shape, Vector3 place)
{
    // Takes the difference over a step to both sides on each axis, which costs six calls of the
    // shape.
    const Vector3 x(ProbeStep, 0, 0), y(0, ProbeStep, 0), z(0, 0, ProbeStep);
    return Vector3(shape(place + x) - shape(place - x), shape(place + y) - shape(place - y),
                   shape(place + z) - shape(place - z)) /
           (2 * ProbeStep);
}

// An approximation that is exact on the surface and good near it, which is enough here.
float DistanceFromRatios(float ratio, float slope, float smallestRadius)
{
    // The ratio is 1 on the surface. For a ball of radius 2 and a place 3 from its center, it is
    // 1.5 and the slope 0.75, which gives 1.5 * 0.5 / 0.75 = 1. At the center the slope is 0, so
    // the smallest radius is used instead of dividing.
    return slope < 1e-4f ? -smallestRadius : ratio * (ratio - 1) / slope;
}
}

float Join(float first, float second, float softness)
{
    // Softness must be above 0. Two distances of 0.1 with a softness of 0.04 give 0.09, so the
    // joint is filled a little; if they differ by 0.04 or more, the smaller one is returned
    // unchanged.
    const float overlap = std::max(softness - std::abs(first - second), 0.0f) / softness;
    return std::min(first, second) - overlap * overlap * softness * 0.25f;
}

float Carve(float solid, float hole, float softness)
{
    // Turning the solid inside out makes the cut a join: a place 0.05 deep in the solid and 0.02
    // deep in the hole gets 0.02, which is outside.
    return -Join(-solid, hole, softness);
}

float DistanceToBall(Vector3 place, Vector3 center, float radius)
{
    return glm::length(place - center) - radius;
}

float DistanceToEllipsoid(Vector3 place, Vector3 center, Vector3 radii)
{
    const Vector3 offset = place - center;
    return DistanceFromRatios(glm::length(offset / radii), glm::length(offset / (radii * radii)),
                              std::min({ radii.x, radii.y, radii.z }));
}

float DistanceToCone(Vector3 place, Vector3 from, Vector3 to, float radiusFrom, float radiusTo)
{
    const Vector3 way  = to - from;
    // Limiting the part to the stretch between the ends makes them round. The two ends must be
    // different places, or this divides 0 by 0.
    const float   part = Clamp01(glm::dot(place - from, way) / glm::dot(way, way));
    return glm::length(place - from - way * part) - Lerp(radiusFrom, radiusTo, part);
}

Vector3 DirectionOut(const Shape& shape, Vector3 place)
{
    const Vector3 slope  = SlopeAt(shape, place);
    const float   length = glm::length(slope);
    // At the center of a ball, for example, the differences cancel out and no direction can be
    // found, so Up is returned.
    return length > 1e-6f ? slope / length : Up;
}

Vector3 MoveOnto(const Shape& shape, Vector3 place, int steps)
{
    for (int step = 0; step < steps; ++step)
    {
        // Where solids join, the slope is small, and without a limit the place would jump far away.
        const Vector3 slope = SlopeAt(shape, place);
        // At a distance of 0.1 and a slope of length 0.2, the limit makes the step 0.08 instead of
        // 0.5. From a slope of 0.5 upwards it has no effect.
        place -= slope * (shape(place) / std::max(0.25f, glm::dot(slope, slope)));
    }
    return place;
}

// The table needs at least one section, and the sections must rise strictly in along, because
// GetSection searches them in order and divides by their differences.
Loft::Loft(LoftAxes axes, std::vector<LoftSection> sections, float squareness)
    : m_Axes(axes)
    , m_Sections(std::move(sections))
    , m_Squareness(squareness)
{}

// Sections are joined by smooth curves through the table's rows.
LoftSection Loft::GetSection(float along) const
{
    if (along <= m_Sections.front().along)
        return m_Sections.front();
    if (along >= m_Sections.back().along)
        return m_Sections.back();

    std::size_t next = 1;
    while (m_Sections[next].along < along)
        ++next;
    const LoftSection& a      = m_Sections[next - 1];
    const LoftSection& b      = m_Sections[next];
    // The first and last rows have no neighbour on one side and stand in for it themselves, so the
    // slope there is that of the stretch itself.
    const LoftSection& before = next > 1 ? m_Sections[next - 2] : a;
    const LoftSection& after  = next + 1 < m_Sections.size() ? m_Sections[next + 1] : b;

    const float length = b.along - a.along;
    const float t = (along - a.along) / length, t2 = t * t, t3 = t2 * t;

    const auto curve = [&](float LoftSection::* value) {
        // The slope at a row is taken from its two neighbours, so adjoining stretches meet without
        // a kink. The curve gives exactly a at t = 0 and b at t = 1.
        const float slopeA = (b.*value - before.*value) / (b.along - before.along);
        const float slopeB = (after.*value - a.*value) / (after.along - a.along);
        return (2 * t3 - 3 * t2 + 1) * (a.*value) + (t3 - 2 * t2 + t) * length * slopeA + (3 * t2 - 2 * t3) * (b.*value) +
               (t3 - t2) * length * slopeB;
    };
    return { along,
             curve(&LoftSection::centerSide),
             curve(&LoftSection::centerFront),
             curve(&LoftSection::halfWidth),
             curve(&LoftSection::frontDepth),
             curve(&LoftSection::backDepth) };
}

float Loft::GetDistance(Vector3 place) const
{
    const float       along   = GetAlong(place);
    const float       within  = std::clamp(along, m_Sections.front().along, m_Sections.back().along);
    const LoftSection section = GetSection(within);

    const Vector3 offset = place - m_Axes.origin;
    const float   side   = glm::dot(offset, m_Axes.side) - section.centerSide;
    const float   front  = glm::dot(offset, m_Axes.forward) - section.centerFront;
    const float   depth  = front > 0 ? section.frontDepth : section.backDepth;
    const float   a = std::abs(side) / section.halfWidth, b = std::abs(front) / depth;

    float ratio = std::sqrt(a * a + b * b);
    float slope = glm::length(Vector2(a / section.halfWidth, b / depth));
    // Above 2 the outline fills its corners: with a and b both 0.8, the ellipse's ratio is 1.13,
    // outside, but with a squareness of 4 it is 0.95, inside. The slope is scaled along with the
    // ratio, and the limits avoid dividing by 0 on the axis.
    if (m_Squareness != 2)
    {
        const float squareRatio = std::pow(std::pow(a, m_Squareness) + std::pow(b, m_Squareness), 1 / m_Squareness);
        slope                   = std::max(1e-4f, slope) * squareRatio / std::max(1e-4f, ratio);
        ratio                   = squareRatio;
    }

    const float distance = DistanceFromRatios(ratio, slope, std::min(section.halfWidth, depth));
    const float beyond   = std::abs(along - within);
    if (beyond == 0)
        return distance;
    // The ends are flat, with slightly rounded edges.
    constexpr float EndRounding = 0.02f;
    // Deep inside the outline, the surface lies 0.02 past the last section: there -0.02 + 0.02 is
    // 0. Beside the outline, the two distances are combined as the sides of a right angle.
    return distance > 0 ? std::sqrt(distance * distance + beyond * beyond) : std::max(distance, -EndRounding) + beyond;
}

Vector3 Loft::GetPlace(float along, float angle) const
{
    const LoftSection section = GetSection(along);
    const float       cosine = std::cos(angle), sine = std::sin(angle);
    // Stretches the circle to the outline that GetDistance measures. At 45 degrees and a
    // squareness of 4 it is 1.19, so both coordinates become 0.84, whose fourth powers add up to
    // 1.
    const float       reach =
        m_Squareness == 2
                  ? 1
                  : std::pow(std::pow(std::abs(cosine), m_Squareness) + std::pow(std::abs(sine), m_Squareness), -1 / m_Squareness);
    // Angle 0 points along the side axis and a quarter turn points forward, so a positive sine
    // selects the front depth, as in GetDistance.
    const float depth = sine > 0 ? section.frontDepth : section.backDepth;
    return GetPlaceOnAxis(along) + m_Axes.side * (section.centerSide + section.halfWidth * cosine * reach) +
           m_Axes.forward * (section.centerFront + depth * sine * reach);
}
