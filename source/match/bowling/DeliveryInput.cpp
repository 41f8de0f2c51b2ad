#include "match/bowling/DeliveryInput.h"

#include "match/bowling/DeliveryKind.h"

#include <algorithm>

using enum BowlerDeliveryState;
using enum Defines::BowlingDeliveryType;

namespace
{
// The camera takes less. Where there is none, or it was switched off on its way, the ball goes on by itself.
constexpr float LongestCameraWay = 6;

constexpr float MovementPerSecond = 2;  // at full stick
}

void DeliveryInput::Begin(const BowlerAbility& ability, int skill, bool isLeftArm, PerfectBand perfect)
{
    m_Ability   = ability;
    m_IsLeftArm = isLeftArm;
    m_HasAimed  = false;
    m_Movement  = 0;
    m_Marker.Begin(ability);
    m_SpeedLine.Begin(ability.speedBarSeconds, skill, perfect);
    GoTo(kNone);
}

void DeliveryInput::GoTo(BowlerDeliveryState state)
{
    m_State   = state;
    m_InState = 0;
}

void DeliveryInput::OnCameraArrived()
{
    if (m_State == kNone)
        GoTo(kAdjustPitchPointer);
    else if (m_State == kAdjustPitchPointer && m_HasAimed)
        GoTo(kSelectDeliveryType);
}

bool DeliveryInput::Confirm(float driftRadians)
{
    switch (m_State)
    {
    case kAdjustPitchPointer:
        if (m_HasAimed)
            return false;
        m_HasAimed = true;
        m_InState  = 0;
        m_Marker.Settle(driftRadians);
        return true;
    case kAdjustSwingOrSpin: GoTo(kAdjustSpeedoMeter); return true;
    case kAdjustSpeedoMeter: GoTo(kReadyToBowl); return true;
    default: return false;
    }
}

bool DeliveryInput::Choose(Defines::BowlingDeliveryType type)
{
    if (m_State != kSelectDeliveryType || std::ranges::find(m_Ability.deliveries, type) == m_Ability.deliveries.end())
        return false;
    m_PreviousType = std::exchange(m_Type, type);
    m_Movement     = static_cast<float>(GetDeliveryKind(type).direction * (m_IsLeftArm ? -1 : 1));
    GoTo(kAdjustSwingOrSpin);
    return true;
}

void DeliveryInput::Steer(Vector2 direction, float seconds)
{
    if (m_State == kAdjustPitchPointer && !m_HasAimed)
        m_Marker.Steer(direction, seconds);
    else if (m_State == kAdjustSwingOrSpin)
        ChangeMovement(direction.x * MovementPerSecond * seconds);
}

void DeliveryInput::ChangeMovement(float change)
{
    if (m_Movement == 0)
        return;
    // Only a reversed ball can go to either side, as he likes.
    const float side = m_Movement < 0 ? -1.0f : 1.0f;
    const float size = (m_Movement + change) * side;
    if (size < 1 && m_Type == kReverseSwing)
        m_Movement = -side;
    else
        m_Movement = std::clamp(size, 1.0f, m_Ability.mostMovement) * side;
}

void DeliveryInput::SetMovement(float amount)
{
    if (m_Movement != 0)
        m_Movement = std::clamp(amount, -m_Ability.mostMovement, m_Ability.mostMovement);
}

void DeliveryInput::Step(float seconds)
{
    m_InState += seconds;
    m_Marker.Step(seconds);
    if (m_State == kAdjustSpeedoMeter)
        m_SpeedLine.Step(seconds);
    if (m_InState >= LongestCameraWay)
        OnCameraArrived();
}
