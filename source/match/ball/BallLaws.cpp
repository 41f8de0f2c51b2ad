#include "match/ball/BallLaws.h"

#include <algorithm>
#include <cmath>

namespace
{
// Bowlers believe in more than umpires do. In metres: how far outside leg stump the ball may pitch, how far beside the middle
// stump it may pass, and how high.
struct Limits
{
    float pitch = 0, line = 0, height = 0;
};
constexpr Limits WorthAppeal{ 0.4f, 0.2f, 0.85f };
constexpr Limits Out{ 0.15f, 0.15f, 0.796f };

constexpr float WideOnOff = 1.3f, WideOnLeg = 0.1f, WideOnLegInTests = 1;

float GetToLeg(float x, Defines::BatsmanHand hand)
{
    return hand == Defines::BatsmanHand::kLeftHand ? -x : x;
}

bool GetIsWithin(const Limits& limits, float pitchedToLeg, Vector3 atStumps)
{
    return pitchedToLeg <= limits.pitch && std::abs(atStumps.x) <= limits.line && atStumps.y <= limits.height;
}
}

LegBeforeCall JudgeLegBefore(Vector3 pitchPoint, Vector3 atStumps, Defines::BatsmanHand hand)
{
    const float toLeg = GetToLeg(pitchPoint.x, hand);
    return { GetIsWithin(WorthAppeal, toLeg, atStumps), GetIsWithin(Out, toLeg, atStumps) };
}

bool GetIsWide(float atStumps, float striker, Defines::BatsmanHand hand, bool isTest)
{
    const float toLeg = GetToLeg(atStumps, hand);
    return toLeg < -WideOnOff || toLeg > std::max(0.0f, GetToLeg(striker, hand)) + (isTest ? WideOnLegInTests : WideOnLeg);
}
