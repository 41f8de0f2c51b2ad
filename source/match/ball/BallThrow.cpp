#include "match/ball/BallThrow.h"

#include "core/util/MathUtilities.h"
#include "match/ball/Delivery.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Gravity           = 9.8f;
constexpr float DirectHitDistance = 24;  // metres from the middle of the pitch
constexpr float OneBounceDistance = 40;
constexpr float BouncesBefore     = 0.2f;  // of the whole way: a one-bounce throw bounces so far from its target
constexpr float KeptByThrowBounce = 0.75f;
constexpr float StumpsAngle = 12, HandsAngle = 19, FlatAngle = 16;  // degrees up
constexpr float LeastRise = 0.05f;  // metres above the hand, at least, for a throw at this angle

// Throws arrive sooner than their flat angle allows, so gravity is stronger for them.
constexpr float StumpsHurry = 1.3f, BounceHurry = 1.5f, FlatBounceHurry = 1.7f;

bool GetIsAtStumps(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperStump || type == ThrowType::kDirectThrowAtBowlerStump;
}

bool GetIsOneBounce(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperHands_OneBounce || type == ThrowType::kDirectThrowAtBowlerHands_OneBounce;
}

// The flight time of a throw at this angle, to a place that lies lower or higher than the hand.
float GetThrowSeconds(Vector3 from, Vector3 to, float degreesUp, float gravity)
{
    const float distance = MathUtilities::GetDistanceExcludingYAxis(from, to);
    const float rise     = distance * std::tan(degreesUp * RadiansPerDegree) - (to.y - from.y);
    return std::sqrt(2 * std::max(rise, LeastRise) / gravity);
}

// What fielders and batsmen expect before the kind of throw is known: a plain one to the hands.
float EstimateThrowSeconds(float metres)
{
    return std::sqrt(2 * metres * std::tan(HandsAngle * RadiansPerDegree) / Gravity);
}

// Only on its last metres is a throw low enough to hit somebody. Whoever stands right at the target takes the ball.
bool GetHits(Vector3 from, Vector3 to, Vector3 person)
{
    constexpr float ComesDown = 3, Taker = 0.7f, Width = 0.45f;  // metres

    const Vector3 overGround(1, 0, 1);
    const Vector3 way      = glm::normalize((from - to) * overGround);
    const Vector3 place    = (person - to) * overGround;
    const float   distance = glm::dot(place, way);
    return distance > Taker && distance < ComesDown && glm::distance(place, way * distance) < Width;
}

Vector3 GetLaunch(Vector3 from, Vector3 to, float seconds, float gravity)
{
    return (to - from) / seconds + Up * (gravity * seconds / 2);
}

Vector3 Fall(Vector3 from, Vector3 velocity, float seconds, float gravity)
{
    return from + velocity * seconds - Up * (gravity * seconds * seconds / 2);
}
}

BallThrowInfo ChooseThrow(Vector3 from, const ThrowChoices& choices)
{
    BallThrowInfo best;
    bool          hitsSomebody = false;
    const auto    consider     = [&](Vector3 target, ThrowType type) {
        const float seconds = EstimateThrowSeconds(glm::distance(from, target));
        const bool  hits =
            std::ranges::any_of(choices.bystanders, [&](Vector3 person) { return GetHits(from, target, person); });
        if (best.throwType != ThrowType::kNone && std::pair(hits, seconds) >= std::pair(hitsSomebody, best.flightTime))
            return;
        best         = { type, seconds };
        hitsSomebody = hits;
    };

    const float distance = MathUtilities::GetDistanceExcludingYAxis(from, Zero);
    const bool  isFar    = distance > OneBounceDistance;
    if ((choices.keeperHands && choices.areRunning && distance < DirectHitDistance) ||
        (!choices.keeperHands && !choices.bowlerHands))
    {
        consider(choices.keeperStumps, ThrowType::kDirectThrowAtKeeperStump);
        consider(choices.bowlerStumps, ThrowType::kDirectThrowAtBowlerStump);
        return best;
    }
    if (choices.keeperHands)
        consider(*choices.keeperHands,
                 isFar ? ThrowType::kDirectThrowAtKeeperHands_OneBounce : ThrowType::kDirectThrowAtKeeperHands);
    if (choices.bowlerHands)
        consider(*choices.bowlerHands,
                 isFar ? ThrowType::kDirectThrowAtBowlerHands_OneBounce : ThrowType::kDirectThrowAtBowlerHands);
    return best;
}

BallThrow::BallThrow(Vector3 from, Vector3 to, ThrowType type, bool isFlat)
    : m_From(from)
    , m_LastFrom(from)
{
    const bool  isAtStumps = GetIsAtStumps(type), isOneBounce = GetIsOneBounce(type);
    const float bounceHurry = isFlat ? FlatBounceHurry : BounceHurry;
    const float hurry       = isAtStumps ? StumpsHurry : isOneBounce ? bounceHurry : 1;
    const float angle       = isFlat ? FlatAngle : isAtStumps ? StumpsAngle : HandsAngle;
    m_Gravity               = Gravity * hurry * hurry;
    if (!isOneBounce)
    {
        m_LastSeconds  = GetThrowSeconds(from, to, angle, m_Gravity);
        m_LastVelocity = GetLaunch(from, to, m_LastSeconds, m_Gravity);
        return;
    }

    m_LastFrom      = glm::mix(to, from, BouncesBefore);
    m_LastFrom.y    = BallRadius;
    m_BounceSeconds = GetThrowSeconds(from, m_LastFrom, angle, m_Gravity);
    m_Velocity      = GetLaunch(from, m_LastFrom, m_BounceSeconds, m_Gravity);
    // In proportion to the first part of the way, but slower.
    m_LastSeconds  = m_BounceSeconds * BouncesBefore / (1 - BouncesBefore) / KeptByThrowBounce;
    m_LastVelocity = GetLaunch(m_LastFrom, to, m_LastSeconds, m_Gravity);
}

Vector3 BallThrow::GetPlace(float seconds) const
{
    if (seconds < m_BounceSeconds)
        return Fall(m_From, m_Velocity, seconds, m_Gravity);
    return Fall(m_LastFrom, m_LastVelocity, std::min(seconds - m_BounceSeconds, m_LastSeconds), m_Gravity);
}
