/*
 * Turns the numbers of a shot into the way the bat meets the ball and the way the ball leaves.
 * FindTiming sorts the shot into one of five timings, by which GetStroke picks speed and height
 * from the shot's table; GetEdgedStroke reads the edge values instead. Stroke::GetVelocity makes a
 * vector of either result.
 */
#include "match/ball/BatContact.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"

#include <algorithm>
#include <cmath>

using Defines::BatsmanHand;

BatTouch FindTouch(float across, BatsmanHand hand, float edge)
{
    using enum BatCollisionType;
    if (std::abs(across) <= edge)
        return { FRONT_SURFACE, false };
    // Positive is the outside for right-handers, and the comparison flips that for left-handers:
    // at -0.4 with an edge of 0.3, a left-hander gets an outside edge.
    return { (across > 0) == (hand != BatsmanHand::kLeftHand) ? OUTSIDE_EDGE : INSIDE_EDGE, true };
}

ShotTiming FindTiming(const TimingWindow& window, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier)
{
    using enum ShotTiming;
    const TimingMeterMod_ML  none;
    const TimingMeterMod_ML& mod = modifier ? *modifier : none;

    // The perfect zone lies on both sides of the best moment; each of the others lies on one side.
    const bool  isEarly = window.triggerSeconds > 0;
    const float perfect = zones.Perfect * (1 + mod.Perfect);
    const float nearly  = isEarly ? zones.EarlyPerfect * (1 + mod.EarlyPerfect) : zones.LatePerfect * (1 + mod.LatePerfect);
    // A trigger of exactly 0 skips the division, so an empty window can't give 0 / 0.
    const float percent = window.triggerSeconds == 0 ? 0 : std::abs(window.triggerSeconds / window.halfSeconds) * 100;
    if (percent < perfect || percent == 0)
        return PERFECT;
    // Zones are parts of the whole meter, but `percent` is of one half, so a one-sided zone counts
    // double. With zones of 20 and 15, perfect ends at 20 and nearly perfect at 50.
    if (percent < perfect + 2 * nearly)
        return isEarly ? EARLY_PERFECT : LATE_PERFECT;
    return isEarly ? EARLY : LATE;
}

float GetTriggerSeconds(float offset, float manipulation, float technique, float randomiser)
{
    // Technique 60 and randomiser 0.5 give a control of 80, so 20 times `manipulation` is added.
    // At randomiser 1 nothing is.
    const float control = std::clamp(technique + (100 - technique) * randomiser, technique, 100.0f);
    const float slip    = manipulation * (100 - control);
    // The slip keeps the sign of the offset, so a positive one makes an early shot earlier and a
    // late one later.
    return offset < 0 ? offset - slip : offset + slip;
}

bool GetIsEdgePossible(const TimingWindow& window, float control, bool isPerfectlyBowled)
{
    constexpr float Nearly = 0.7f;
    // With control 1 and a half window of 0.2 s, the limit is 0.14 s, or 0.084 s for a perfectly
    // bowled ball.
    const float     range  = control * std::abs(window.halfSeconds) * (isPerfectlyBowled ? 0.6f : 1);
    return std::abs(window.triggerSeconds) <= Nearly * range;
}

Vector3 Stroke::GetVelocity(BatsmanHand hand) const
{
    const float up   = degreesUp * RadiansPerDegree;
    // Negating the angle flips only x, since the cosine for z stays the same.
    const float turn = (hand == BatsmanHand::kLeftHand ? -direction : direction) * RadiansPerDegree;
    return Vector3(std::cos(up) * std::sin(turn), std::sin(up), std::cos(up) * std::cos(turn)) * speed;
}

Stroke GetStroke(const BatsmanShotData& shot, ShotTiming timing, float direction)
{
    switch (timing)
    {
    case ShotTiming::EARLY: return { shot.earlyForce, shot.earlyProjectionAngleX, direction };
    case ShotTiming::EARLY_PERFECT: return { shot.earlyPerfectForce, shot.earlyPerfectAngleX, direction };
    case ShotTiming::PERFECT: return { shot.perfectForce, shot.perfectProjectionAngleX, direction };
    case ShotTiming::LATE_PERFECT: return { shot.latePerfectForce, shot.latePerfectAngleX, direction };
    case ShotTiming::LATE: return { shot.lateForce, shot.lateProjectionAngleX, direction };
    }
    return {};
}

Stroke GetEdgedStroke(const BatsmanShotData& shot, BatCollisionType edge)
{
    return edge == BatCollisionType::INSIDE_EDGE
               ? Stroke{ shot.insideEdgeForce, shot.insideEdgeProjectionAngleX, shot.insideEdgeProjectionAngleY }
               : Stroke{ shot.outsideEdgeForce, shot.outsideEdgeProjectionAngleX, shot.outsideEdgeProjectionAngleY };
}
