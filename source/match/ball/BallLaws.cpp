#include "match/ball/BallLaws.h"

#include <algorithm>
#include <cmath>

namespace
{
// When a bowler appeals: more often than the umpire agrees. In metres: how far outside leg stump the ball may pitch, how far
// beside the middle stump it may pass, and how high.
struct Limits
{
    float pitch = 0, line = 0, height = 0;
};
constexpr Limits Appealed{ 0.4f, 0.2f, 0.85f };
constexpr Limits Out{ 0.15f, 0.15f, 0.796f };
constexpr Limits Tracked{ 0.15f, 0.1767f, 0.785f };
constexpr Limits NearMiss{ 0, 0.3f, 0.85f };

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
    return { GetIsWithin(Appealed, toLeg, atStumps), GetIsWithin(Out, toLeg, atStumps) };
}

bool GetIsReallyLegBefore(Vector3 pitchPoint, Vector3 impact, Vector3 atStumps, Defines::BatsmanHand hand, bool isStrokeOffered)
{
    // Outside off stump only a batsman who offers no shot can be out.
    const float impactToLeg = GetToLeg(impact.x, hand);
    const bool  isInLine    = impactToLeg <= Out.line && (impactToLeg >= -Out.line || !isStrokeOffered);
    const bool  isFullToss  = pitchPoint.z > impact.z;
    return isInLine && GetIsWithin(Tracked, isFullToss ? 0 : GetToLeg(pitchPoint.x, hand), atStumps);
}

bool GetIsCloseToStumps(Vector3 atStumps)
{
    return GetIsWithin(NearMiss, 0, atStumps);
}

bool GetIsWide(float atStumps, float striker, Defines::BatsmanHand hand, bool isTest)
{
    const float toLeg = GetToLeg(atStumps, hand);
    return toLeg < -WideOnOff || toLeg > std::max(0.0f, GetToLeg(striker, hand)) + (isTest ? WideOnLegInTests : WideOnLeg);
}
