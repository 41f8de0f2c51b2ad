#include "match/batting/BatReach.h"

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

float GetUserEdgePercent(float usual, Vector2 miss, bool isPerfect)
{
    constexpr float MadeFor = 0.15f, Strange = 0.6f;
    const float     strangeness = Clamp01((glm::length(miss) - MadeFor) / (Strange - MadeFor));
    return usual * ((isPerfect ? 0 : 1) + 2 * strangeness);
}
