#include "match/batting/BatSize.h"

#include <algorithm>

Vector3 GetUserBatSize(const BatSkill& skill)
{
    constexpr float Narrowest = 0.45f, Widest = 0.85f, WidestOnline = 0.68f, Shortest = 0.7f;
    const float     width  = std::lerp(Narrowest, skill.isOnline ? WidestOnline : Widest, Clamp01(skill.technique / 100));
    const float     factor = skill.gear * skill.allowance;
    const float     length = ComputerBatSize.z * factor;
    return { width * factor, ComputerBatSize.y, skill.isExpert ? std::max(length, Shortest) : ComputerBatSize.z };
}

float GetHittingPower(float aggression)
{
    constexpr float Average = 65, PerPoint = 0.0012f;
    return 1 + (aggression - Average) * PerPoint;
}
