#include "match/batting/BatReach.h"

#include "engine/Random.h"

#include <algorithm>

BatReach FindReach(Vector2 miss)
{
    constexpr float EasyAcross = 0.18f, FarAcross = 0.32f, FarUp = 0.32f, LongestStep = 0.55f;

    BatReach reach;
    reach.arms   = { std::clamp(miss.x, -EasyAcross, EasyAcross), std::clamp(miss.y, -FarUp, FarUp) };
    reach.step   = std::clamp(miss.x - reach.arms.x, -LongestStep, LongestStep);
    reach.arms.x = std::clamp(miss.x - reach.step, -FarAcross, FarAcross);
    reach.left   = miss - reach.arms - Vector2(reach.step, 0);
    return reach;
}

EdgeRisk GetEdgeRisk(float usual, Vector2 miss, bool isPerfect)
{
    constexpr float MadeFor = 0.2f, Strange = 0.5f;  // how far off a ball is that the stroke still fits, and no longer fits
    constexpr float HeightCounts  = 0.5f;            // being wrong in height matters less than in line
    constexpr float AcrossTheLine = 7;               // times the usual edges
    constexpr float TimingSaves   = 0.12f;           // metres of a wrong line that perfect timing makes up for

    const float off = std::hypot(miss.x, miss.y * HeightCounts) - (isPerfect ? TimingSaves : 0);
    return { .badTiming = isPerfect ? 0 : usual,
             .wrongLine = usual * AcrossTheLine * Clamp01((off - MadeFor) / (Strange - MadeFor)) };
}

float DrawBeside(float edgePercent, Random& random, float missedPart)
{
    constexpr float PastInside = 0.3f, Closest = 0.15f, Farthest = 0.4f, OutsidePercent = 70;
    const float     luck = random.Float(0, 100);
    if (luck >= 2 * edgePercent)
        return 0;
    const bool  isEdged = luck < 2 * edgePercent * (1 - missedPart);
    const float side    = random.Float(0, 100);
    if (side >= OutsidePercent)
        return isEdged ? -EdgeMetres : -PastInside;
    return isEdged ? EdgeMetres : Lerp(Closest, Farthest, side / OutsidePercent);
}
