#include "match/ball/Delivery.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/PlaceTables.h"
#include "match/ball/BallPlace.h"
#include "match/ball/BallTrouble.h"
#include "match/ball/DeliveryKind.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace
{
constexpr float MetresPerSecondPerKmh = 0.2778f;
constexpr float FastestReaimedKmh     = 100;
constexpr float AirDragSeconds        = 0.008f;  // the table's air drag is a force for one physics step

// Off the pitch a ball rises more steeply than a real one, and falls faster, so that it is quick and still comes to the bat.
constexpr float GravityOffPitch = 2.5f;

// From the second bounce on
constexpr float KeptUpwards   = 0.45f;
constexpr float KeptForwards  = 0.85f;
constexpr float RollingBounce = 0.5f;  // metres per second: a slower ball rolls

constexpr float GentlestSpeedBar = 0.1f;
constexpr float UsualAttribute   = 75;
constexpr float UsualSwing       = 0.6f;   // what such a bowler puts on a ball
constexpr float LeastSpin        = 0.75f;  // of bowlers with little skill
constexpr float StraightenedKept = 0.55f;  // of its way to the side

// A short ball has less way left in which to turn.
float GetSpinAtLength(BallLengthCategory length)
{
    return length == BallLengthCategory::Short ? 0.7f : length == BallLengthCategory::Good ? 0.9f : 1;
}
}

Delivery::Delivery(const BowlerDeliveryConfigurationKV& row, const BowlingEffort& effort)
    : style(GetDeliveryKind(row.deliveryType).style)
    , type(row.deliveryType)
    , m_Acceleration(row.acceleration)
    , m_Turn(row.horizontalDragPostBounce)
    , m_Bounce(row.bounceFactor)
{
    const DeliveryKind& kind = GetDeliveryKind(type);
    if (kind.isReversible && effort.movement < 0)
    {
        m_Acceleration.x = -m_Acceleration.x;
        m_Turn           = -m_Turn;
    }
    if (effort.isLeftArm)
    {
        m_Turn = -m_Turn;
        if (!kind.isReversible)
            m_Acceleration.x = -m_Acceleration.x;
    }

    const float given = std::abs(effort.movement);
    const float most  = row.maxSwingOrSpin * effort.attribute / 100;
    if (kind.isSpun)
        m_SpinPercent = (given + 1) * std::max(LeastSpin, most - std::abs(m_Turn)) * GetHelp(effort, kind);
    else  // in proportion, or a bowler of little skill would swing it as much as the best
        m_SwingPercent = given * effort.attribute / UsualAttribute * GetHelp(effort, kind);

    const float bar = std::max(effort.speedBar, GentlestSpeedBar);
    speedKmh        = std::lerp(row.minSpeed, row.maxSpeed, bar) * kind.pace;
    displayedKmh    = std::lerp(row.minDisplaySpeed, 1.03f * row.maxDisplaySpeed, bar) * kind.pace;
    spin            = effort.isLeftArm ? -row.torqueInitial : row.torqueInitial;

    spinOffPitch = spin + (effort.isLeftArm ? -row.torquePostBounce : row.torquePostBounce);

    // Pace deliveries keep their speed off the pitch, and don't drift after it.
    if (style == BowlingStyle::Spin)
    {
        m_SpeedFactor = row.speedIncreaseFactorPostBounce;
        m_AirDrag     = row.airDragPostBounce * row.airDragFactor * (effort.isLeftArm ? -AirDragSeconds : AirDragSeconds);
    }
    if (effort.pitch)
        m_Bounce *= style == BowlingStyle::Fast ? effort.pitch->BounceFactor_Faster : effort.pitch->BounceFactor_Spinner;
}

void Delivery::Aim(Vector3 from, Vector3 to)
{
    release    = from;
    pitchPoint = Vector3(to.x, BallRadius, to.z);
    m_Legs     = {};
    if (speedKmh <= 0 || pitchPoint.z <= release.z)
        return;

    const float   seconds = (pitchPoint.z - release.z) / (speedKmh * MetresPerSecondPerKmh);
    const Vector3 inTheAir(GetSwing(speedKmh, m_Acceleration.x), m_Acceleration.y, 0);
    m_Legs[0] = { release, GetVelocityToReachTarget(speedKmh, m_Acceleration.x), inTheAir, 0 };

    const Vector3 offPitch = CalculateReflectionVelocityAtTimeAhead();
    const Vector3 drift    = glm::cross(m_AirDrag, offPitch);
    m_Legs[1]              = { pitchPoint, offPitch, { drift.x, m_Acceleration.y * GravityOffPitch + drift.y, 0 }, seconds };
    for (std::size_t next = 2; next < m_Legs.size(); ++next)
    {
        const Leg&  last = m_Legs[next - 1];
        const float flies =
            last.acceleration.y >= 0 ? std::numeric_limits<float>::infinity() : -2 * last.velocity.y / last.acceleration.y;
        Leg& leg  = m_Legs[next];
        leg.start = last.start + flies;
        if (std::isinf(flies))
            continue;
        leg.from         = last.from + (last.velocity + last.acceleration * (flies / 2)) * flies;
        leg.from.y       = BallRadius;
        leg.velocity     = last.velocity * Vector3(KeptForwards, KeptUpwards, KeptForwards);
        leg.acceleration = { 0, last.acceleration.y, 0 };
        if (leg.velocity.y < RollingBounce || next + 1 == m_Legs.size())
        {
            leg.velocity.y     = 0;
            leg.acceleration.y = 0;
        }
    }
}

// Sideways acceleration in the air. The table's value divides: the smaller it is, the more the ball swings.
float Delivery::GetSwing(float kmh, float bend) const
{
    return bend == 0 ? 0 : 0.7f * kmh * m_SwingPercent / bend;
}

// The velocity at release that carries the ball to its pitch point.
Vector3 Delivery::GetVelocityToReachTarget(float kmh, float bend) const
{
    if (kmh <= 0)
        return Zero;
    const float seconds = (pitchPoint.z - release.z) / (kmh * MetresPerSecondPerKmh);
    return (pitchPoint - release) / seconds - Vector3(GetSwing(kmh, bend), m_Acceleration.y, 0) * (seconds / 2);
}

std::optional<float> Delivery::GetBendOffPitch() const
{
    constexpr float Least = 0.5f;
    // GetSwing divides by this. So the swing off the pitch grows with the square root of that in the air: a ball with twice as
    // much still comes to the bat. A reverse swinger also carries on a little, or it would look straight.
    const float     bend = m_Acceleration.x * std::sqrt(m_SwingPercent * UsualSwing);
    switch (GetDeliveryKind(type).offPitch)
    {
    case DeliveryKind::OffPitch::CarriesOn:
    case DeliveryKind::OffPitch::Straightens: return -bend;
    case DeliveryKind::OffPitch::CarriesOnMore: return -m_Acceleration.x * (m_SwingPercent + Least);
    case DeliveryKind::OffPitch::TurnsBack: return bend;
    case DeliveryKind::OffPitch::AsReleased: break;
    }
    return m_SpeedFactor > 1 ? std::optional(m_Acceleration.x) : std::nullopt;
}

Vector3 Delivery::CalculateReflectionVelocityAtTimeAhead() const
{
    const DeliveryKind&        kind = GetDeliveryKind(type);
    const std::optional<float> bend = GetBendOffPitch();
    Vector3                    off =
        bend ? GetVelocityToReachTarget(std::min(m_SpeedFactor * speedKmh, FastestReaimedKmh), *bend) : m_Legs[0].velocity;

    const float spins = m_SpinPercent * (style == BowlingStyle::Spin ? GetSpinAtLength(GetBallLength(pitchPoint.z)) : 1);
    off.x += m_Turn * spins * 70 / speedKmh;
    if (kind.offPitch == DeliveryKind::OffPitch::Straightens)
        off.x *= StraightenedKept;

    // Slower balls bounce higher.
    const float lift = m_Bounce * (style == BowlingStyle::Fast ? 130 : 200) / speedKmh;
    off.y            = std::clamp(lift - off.y, 0.0f, kind.steepest);
    return off;
}

const Delivery::Leg& Delivery::FindLeg(float seconds) const
{
    std::size_t leg = 0;
    while (leg + 1 < m_Legs.size() && m_Legs[leg + 1].start > 0 && seconds >= m_Legs[leg + 1].start)
        ++leg;
    return m_Legs[leg];
}

Vector3 Delivery::GetPlace(float seconds) const
{
    const Leg&  leg   = FindLeg(seconds);
    const float since = seconds - leg.start;
    return leg.from + (leg.velocity + leg.acceleration * (since / 2)) * since;
}

Vector3 Delivery::GetVelocity(float seconds) const
{
    const Leg& leg = FindLeg(seconds);
    return leg.velocity + leg.acceleration * (seconds - leg.start);
}

float Delivery::GetSecondsTo(float z) const
{
    float seconds = 0;
    for (std::size_t leg = 0; leg < m_Legs.size() && m_Legs[leg].velocity.z > 0; ++leg)
    {
        seconds = m_Legs[leg].start + (z - m_Legs[leg].from.z) / m_Legs[leg].velocity.z;
        if (leg + 1 < m_Legs.size() && seconds < m_Legs[leg + 1].start)
            break;
    }
    return seconds;
}
