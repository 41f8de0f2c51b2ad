/*
 * Steers runners round obstacles by flat geometry, with no path kept between calls. FindWayAround
 * tests the straight line first, then headings past both edges of each obstacle, and returns a
 * point to run to for now, so it has to be asked again on the way. FindRoomAt moves a target out
 * of obstacles that cover it.
 */
#include "match/fielding/WayAround.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Touching = 0.01f;  // metres

Vector3 GetWayOverGround(Vector3 from, Vector3 to)
{
    return (to - from) * Vector3(1, 0, 1);
}
}

// Past the edge of an obstacle, whichever edge is the shorter way.
Vector3 FindWayAround(Vector3 from, Vector3 to, std::span<const Obstacle> obstacles)
{
    constexpr float LooksAhead = 4, Berth = 0.15f;  // metres

    const Vector3 way   = GetWayOverGround(from, to);
    const float   ahead = std::min(glm::length(way), LooksAhead);
    if (ahead < Touching)
        return to;
    const auto isFree = [&](Vector3 heading) {
        return std::ranges::none_of(obstacles, [&](const Obstacle& one) {
            const Vector3 towards = GetWayOverGround(from, one.place);
            const float   passing = glm::dot(towards, heading);
            // Blocks only if the obstacle's middle lies ahead within reach and nearer to the line
            // than its radius.
            return passing > Touching && passing < ahead && glm::length(towards - heading * passing) < one.radius;
        });
    };
    const Vector3 straight = glm::normalize(way);
    if (isFree(straight))
        return to;

    Vector3 best     = straight;
    float   likeness = -1;
    for (const Obstacle& one : obstacles)
    {
        const Vector3 towards  = GetWayOverGround(from, one.place);
        const float   distance = glm::length(towards);
        if (distance < Touching)
            continue;
        // With radius 0.7 at 1.7 metres, 0.85 / 1.7 gives 30 degrees. Closer than 0.85, the cap
        // keeps asin valid and the runner turns square.
        const float edge = std::asin(std::min(1.0f, (one.radius + Berth) / distance));
        for (const float turn : { -edge, edge })
        {
            const Vector3 heading = glm::angleAxis(turn, Up) * (towards / distance);
            if (glm::dot(heading, straight) > likeness && isFree(heading))
            {
                likeness = glm::dot(heading, straight);
                best     = heading;
            }
        }
    }
    // If no heading is free, this is still straight on.
    return from + best * ahead;
}

Vector3 FindRoomAt(Vector3 place, std::span<const Obstacle> obstacles)
{
    for (const Obstacle& one : obstacles)
    {
        const Vector3 off      = GetWayOverGround(one.place, place);
        const float   distance = glm::length(off);
        // At the very middle there is no direction to push in, so Right is used.
        if (distance < one.radius)
            place = one.place + (distance > Touching ? off / distance : Right) * one.radius;
    }
    return place;
}
