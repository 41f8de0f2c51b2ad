#include "match/ball/Delivery.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/PlaceTables.h"
#include "match/ball/BallPlace.h"

#include <algorithm>
#include <cmath>
#include <limits>

using enum Defines::BowlingDeliveryType;

namespace
{
constexpr float KmhPerMetrePerSecond = 3.6f;

// Off the pitch a ball rises more steeply than it would, and falls faster, so that it is quick and still comes to the bat.
constexpr float GravityOffPitch = 2.5f;

// From its second bounce on
constexpr float KeptUpwards   = 0.45f;
constexpr float KeptForwards  = 0.85f;
constexpr float RollingBounce = 0.5f;  // what would rise slower than this rolls

constexpr float GentlestSpeedBar = 0.1f;
constexpr float SlowerBall       = 0.9f;
constexpr float ReverseKept      = 0.55f;  // of its way to the side: it straightens when it pitches

bool GetIsDrifter(Defines::BowlingDeliveryType type)
{
    return type == kDrifter || type == kDrifterLeg;
}

bool GetIsMovedBySpin(BowlingStyle style, Defines::BowlingDeliveryType type)
{
    if (style == BowlingStyle::Spin)
        return !GetIsDrifter(type) && type != kArm;
    return type == kLegCutter || type == kOffCutter;
}

// How fast a ball can leave the pitch upwards, in metres per second.
float GetSteepest(BowlingStyle style, Defines::BowlingDeliveryType type)
{
    if (style == BowlingStyle::Fast)
        return type == kSlow ? 11.0f : 10.0f;
    switch (type)
    {
    case kLegSpin:
    case kGoogly: return 8.2f;
    case kTopSpinLeg: return 7;
    case kTopSpinOff: return 6.9f;
    case kFlipper: return 5;
    default: return 6.5f;
    }
}

// Short balls leave a spinner's ball less time to turn.
float GetSpinAtLength(BallLengthCategory length)
{
    return length == BallLengthCategory::Short ? 0.7f : length == BallLengthCategory::Good ? 0.9f : 1;
}
}

Delivery::Delivery(const GameDataReader::BowlerDeliveryConfigurationKV& row, const BowlingEffort& effort)
    : style(row.deliveryType < kOffSpin ? BowlingStyle::Fast : BowlingStyle::Spin)
    , type(row.deliveryType)
    , m_Bend(row.acceleration.x)
    , m_Turn(row.horizontalDragPostBounce)
    , m_Bounce(row.bounceFactor)
{
    // Only a reversed ball can be told to go the other way.
    float most = row.maxSwingOrSpin * effort.attribute / 100;
    if (type == kReverseSwing && effort.movement < 0)
    {
        m_Bend = -m_Bend;
        m_Turn = -m_Turn;
    }
    if (effort.isLeftArm)
    {
        m_Turn = -m_Turn;
        if (type != kReverseSwing)
            m_Bend = -m_Bend;
    }

    const float given = std::abs(effort.movement);
    const float worn  = effort.wear;
    if (GetIsMovedBySpin(style, type))
        m_SpinPercent = std::max(1.0f, (given + 1) * (most - std::abs(m_Turn))) * worn;
    else
        m_SwingPercent = given * std::max(1.0f, most - std::abs(m_Bend)) * worn;

    const float bar  = std::max(effort.speedBar, GentlestSpeedBar);
    const float pace = type == kSlow ? SlowerBall : 1;
    speedKmh         = std::lerp(row.minSpeed, row.maxSpeed, bar) * pace;
    displayedKmh     = std::lerp(row.minDisplaySpeed, 1.03f * row.maxDisplaySpeed, bar) * pace;
    spin             = effort.isLeftArm ? -row.torqueInitial : row.torqueInitial;

    if (style == BowlingStyle::Spin)
        m_Skid = row.speedIncreaseFactorPostBounce;
    if (effort.pitch)
    {
        m_SwingPercent *= effort.pitch->SwingPercent;
        m_SpinPercent *= effort.pitch->SpinPercent;
        m_Bounce *= style == BowlingStyle::Fast ? effort.pitch->BounceFactor_Faster : effort.pitch->BounceFactor_Spinner;
    }
}

void Delivery::Aim(Vector3 from, Vector3 to)
{
    release    = from;
    pitchPoint = Vector3(to.x, BallRadius, to.z);
    m_Legs     = {};
    if (speedKmh <= 0 || pitchPoint.z <= release.z)
        return;

    const float speed   = speedKmh / KmhPerMetrePerSecond;
    const float seconds = (pitchPoint.z - release.z) / speed;
    const float bend    = m_Bend == 0 ? 0 : 0.7f * speedKmh * m_SwingPercent / m_Bend;

    Leg& air         = m_Legs[0];
    air.from         = release;
    air.acceleration = { bend, -9.81f, 0 };
    air.velocity     = (pitchPoint - release) / seconds - air.acceleration * (seconds / 2);

    m_Legs[1] = { pitchPoint, GetVelocityOffPitch(), { 0, -9.81f * GravityOffPitch, 0 }, seconds };
    for (std::size_t next = 2; next < m_Legs.size(); ++next)
    {
        const Leg&  last = m_Legs[next - 1];
        const float flies =
            last.acceleration.y == 0 ? std::numeric_limits<float>::infinity() : -2 * last.velocity.y / last.acceleration.y;
        Leg& leg  = m_Legs[next];
        leg.start = last.start + flies;
        if (std::isinf(flies))
            continue;
        leg.from         = { last.from.x + last.velocity.x * flies, BallRadius, last.from.z + last.velocity.z * flies };
        leg.velocity     = last.velocity * Vector3(KeptForwards, KeptUpwards, KeptForwards);
        leg.acceleration = last.acceleration;
        if (leg.velocity.y < RollingBounce || next + 1 == m_Legs.size())
        {
            leg.velocity.y     = 0;
            leg.acceleration.y = 0;
        }
    }
}

// What swings goes on as it came; what drifts goes back to where it was sent; what spins turns.
Vector3 Delivery::GetVelocityOffPitch() const
{
    const Leg&  air     = m_Legs[0];
    const float seconds = (pitchPoint.z - release.z) / air.velocity.z;
    Vector3     off     = air.velocity;
    if (type == kReverseSwing)
        off.x = (pitchPoint.x - release.x) / seconds * ReverseKept;
    else if (!GetIsDrifter(type))
        off.x += air.acceleration.x * seconds;

    const float spins = m_SpinPercent * (style == BowlingStyle::Spin ? GetSpinAtLength(GetBallLength(pitchPoint.z)) : 1);
    off.x += m_Turn * spins * 70 / speedKmh;

    // The slower a ball, the more it sits up.
    const float lift = m_Bounce * (style == BowlingStyle::Fast ? 130 : 200) / speedKmh;
    off.y            = std::clamp(lift - air.velocity.y, 0.0f, GetSteepest(style, type));
    off.z *= m_Skid;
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
