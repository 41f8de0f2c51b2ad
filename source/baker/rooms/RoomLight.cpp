/*
 * Works out how bright a point on a surface is, from the surroundings and from lamps. The
 * constructor turns solids into blockers once, and GetAt then sends lines through them: short ones
 * for the ambient light, and one bundle per lamp for its shadow. Nothing changes after
 * construction. Colours are squared on the way in, so that light can be added up.
 */
#include "baker/rooms/RoomLight.h"

#include "baker/Curves.h"

#include <algorithm>
#include <cmath>

namespace
{
// Squaring comes close to the usual display curve: 0.5 becomes 0.25.
Vector3 ToLinear(Color color)
{
    const Vector3 seen(color.red, color.green, color.blue);
    return seen * seen;
}
}

RoomLight::RoomLight(const std::vector<RoomSolid>& solids, std::vector<RoomLamp> lamps, Color ambient)
    : m_Lamps(std::move(lamps))
    , m_Ambient(ToLinear(ambient))
{
    for (const RoomSolid& solid : solids)
        if (solid.glow <= 0 && solid.surface != RoomSurface::Net)
            m_Blockers.push_back(
                { solid.at + Up * (solid.size.y / 2),
                  glm::mat3(glm::scale(Matrix4(1), 2.0f / solid.size)) * glm::mat3_cast(FromEulerDegrees({ 0, -solid.yaw, 0 })),
                  glm::length(solid.size) / 2, solid.isRound });
}

// Whether it blocks the line from `from` to `from + way`.
bool RoomLight::Blocker::GetIsHit(Vector3 from, Vector3 way) const
{
    // The tiny addition avoids a division by zero when the line runs parallel to a side.
    const Vector3 start = toUnit * (from - center), along = toUnit * way + 1e-9f;
    const Vector3 low = (-1.0f - start) / along, high = (1.0f - start) / along;
    const Vector3 in = glm::min(low, high), out = glm::max(low, high);
    // The line is inside the box from the last entry to the first exit. Limiting this to 0 to 1
    // ignores solids behind the start or beyond the end.
    const float   enters = std::max({ 0.0f, in.x, in.y, in.z }), leaves = std::min({ 1.0f, out.x, out.y, out.z });
    if (enters > leaves || !isRound)
        return enters <= leaves;

    const Vector2 flatStart(start.x, start.z), flatWay(along.x, along.z);
    // The point nearest to the cylinder's axis, kept within the stretch inside the box. If even
    // that lies outside the circle of radius 1, the line passes by.
    const float   nearest = std::clamp(-glm::dot(flatStart, flatWay) / glm::dot(flatWay, flatWay), enters, leaves);
    return glm::length(flatStart + flatWay * nearest) < 1;
}

// The part of the surroundings that isn't hidden by near objects.
float RoomLight::GetOpenness(Vector3 place, Vector3 normal) const
{
    constexpr int   Rays        = 32;
    constexpr float ReachMetres = 0.7f, GoldenAngle = 2.39996f;

    std::vector<const Blocker*> near;
    // Solids out of reach are sorted out once, which saves testing them for all 32 rays.
    for (const Blocker& blocker : m_Blockers)
        if (glm::distance(blocker.center, place) < blocker.radius + ReachMetres)
            near.push_back(&blocker);

    // Up can't be crossed with a normal that is nearly vertical, as the result would have almost
    // no length.
    const Vector3 side = glm::normalize(glm::cross(normal, std::abs(normal.y) > 0.9f ? Forward : Up)),
                  up   = glm::cross(side, normal);
    int open           = 0;
    for (int ray = 0; ray < Rays; ++ray)
    {
        const float   part = (static_cast<float>(ray) + 0.5f) / Rays, angle = GoldenAngle * static_cast<float>(ray);
        // The two roots give a direction of length 1. Rays crowd towards the normal, where light
        // counts most, so a plain average is enough.
        const Vector3 way = (side * std::cos(angle) + up * std::sin(angle)) * std::sqrt(part) + normal * std::sqrt(1 - part);
        open += std::ranges::none_of(near, [&](const Blocker* blocker) { return blocker->GetIsHit(place, way * ReachMetres); });
    }
    return static_cast<float>(open) / Rays;
}

// How much of a lamp is visible. Lamps have a size, so shadows are soft.
float RoomLight::GetVisibility(Vector3 place, Vector3 lamp) const
{
    constexpr Vector3 Corners[] = { { 0.25f, 0, 0.1f }, { -0.25f, 0, -0.1f }, { -0.1f, 0, 0.25f }, { 0.1f, 0, -0.25f } };

    float seen = 0;
    // Four lines give steps of a quarter: with one blocked, 0.75 is visible.
    for (const Vector3 corner : Corners)
        seen += std::ranges::none_of(m_Blockers,
                                     [&](const Blocker& blocker) { return blocker.GetIsHit(place, lamp + corner - place); });
    return seen / std::size(Corners);
}

Vector3 RoomLight::GetAt(Vector3 place, Vector3 normal) const
{
    constexpr float OffSurface = 0.004f, DeepestShade = 0.25f;

    // Starts slightly above the surface, or the solid itself would block its light.
    const Vector3 from  = place + normal * OffSurface;
    Vector3       light = m_Ambient * Lerp(DeepestShade, 1.0f, GetOpenness(from, normal));
    for (const RoomLamp& lamp : m_Lamps)
    {
        const float   metres = glm::distance(lamp.at, from);
        const Vector3 toLamp = (lamp.at - from) / metres;
        // Half of the cone's width: a cone of 100 degrees shines fully up to 20 degrees from its
        // middle and fades out at 50.
        const float   edge   = lamp.coneDegrees / 2 * RadiansPerDegree;
        const float inCone = SmoothStep(std::cos(edge), std::cos(edge * 0.4f), glm::dot(-toLamp, glm::normalize(lamp.towards)));
        // The 1 keeps the light finite close to the lamp. Strength 8 straight ahead at 3 metres
        // gives 8 / 10 = 0.8.
        const float shine  = lamp.strength * inCone * glm::dot(normal, toLamp) / (metres * metres + 1);
        // Surfaces that face away or lie outside the cone skip the costly shadow test.
        if (shine > 0)
            light += ToLinear(lamp.color) * (shine * GetVisibility(from, lamp.at));
    }
    return light;
}
