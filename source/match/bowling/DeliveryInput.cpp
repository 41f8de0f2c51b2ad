/*
 * Leads a delivery through its choices one at a time: place, type, movement, speed. Begin starts
 * it, Steer changes the current value, and Accept checks a step, stores it and moves on through
 * GoTo. GetStep packs the current values into the kind of command that Accept takes, so a choice
 * can be repeated on another device. State and view are separate: the view also covers the
 * camera's ways between choices, and Step ends those by time if OnCameraArrived isn't called.
 */
#include "match/bowling/DeliveryInput.h"

#include "match/ball/DeliveryKind.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float FieldShownSeconds = 3;      // before the camera leaves the bowler
constexpr float LongestCameraWay  = 0.75f;  // seconds; the camera takes less, but without a camera play must go on too

constexpr float MovementPerSecond     = 2;      // at full stick
constexpr float MovementPerCanvasUnit = 0.01f;  // a second, for each unit between the finger and the place where it came down
}

void DeliveryInput::Begin(const DeliverySetup& setup)
{
    // Clears what the last ball left behind. It must come first, because it also marks the input
    // as not begun.
    Stop();
    m_Setup   = setup;
    m_IsBegun = true;
    m_Marker.Begin(setup.ability);
    m_SpeedLine.Begin(setup.speedBar);
    // Without a camera there is no field to show first, so aiming starts at once.
    if (!setup.hasCamera)
        GoTo(BowlerDeliveryState::kAdjustPitchPointer);
}

void DeliveryInput::Stop()
{
    m_IsBegun  = false;
    m_HasAimed = false;
    m_Movement = 0;
    GoTo(BowlerDeliveryState::kNone);
}

void DeliveryInput::GoTo(BowlerDeliveryState state)
{
    m_State = state;
    Show(state == BowlerDeliveryState::kReadyToBowl                               ? BowlingView::RunUp
         : state == BowlerDeliveryState::kAdjustPitchPointer && m_Setup.hasCamera ? BowlingView::Pitch
                                                                                  : BowlingView::Mark);
}

void DeliveryInput::Show(BowlingView view)
{
    // Showing a view restarts its clock, even if it is the same view as before.
    m_View   = view;
    m_InView = 0;
}

void DeliveryInput::OnCameraArrived()
{
    // In the other views nothing happens, so a late or repeated call changes nothing.
    if (m_View == BowlingView::ToPitch)
        GoTo(BowlerDeliveryState::kAdjustPitchPointer);
    else if (m_View == BowlingView::BackToMark)
        GoTo(BowlerDeliveryState::kSelectDeliveryType);
}

DeliveryCommand DeliveryInput::GetStep() const
{
    return { m_State, m_Marker.GetPlace(), m_Type, m_Movement, m_SpeedLine.GetPlace() };
}

PlannedBall DeliveryInput::GetBall() const
{
    // The final place of the marker, whereas GetStep gives the place that was aimed at.
    return { m_Marker.GetFinalPlace(), m_Type, m_Movement, m_SpeedLine.GetPlace() };
}

bool DeliveryInput::Accept(const DeliveryCommand& step)
{
    using enum BowlerDeliveryState;
    // The peer's camera may have arrived earlier than the one on this device.
    if (m_IsBegun && m_State == kNone && step.step == kAdjustPitchPointer)
        return AcceptPitchPoint(step.pitchPoint);
    // On the way back the state is still kAdjustPitchPointer, so the general check below would
    // refuse this step.
    if (m_View == BowlingView::BackToMark && step.step == kSelectDeliveryType)
        return AcceptType(step.type);
    if (!m_IsBegun || step.step != m_State)
        return false;

    switch (m_State)
    {
    case kNone:
        // This step cuts the view of the field short. Once the camera is on its way there is
        // nothing to skip.
        if (m_View != BowlingView::Mark)
            return false;
        Show(BowlingView::ToPitch);
        return true;
    case kAdjustPitchPointer: return AcceptPitchPoint(step.pitchPoint);
    case kSelectDeliveryType: return AcceptType(step.type);
    case kAdjustSwingOrSpin: return AcceptMovement(step.movement);
    case kAdjustSpeedoMeter:
        // Written as a negated range so that NaN is refused as well.
        if (!(step.speedBar >= 0 && step.speedBar <= 1))
            return false;
        m_SpeedLine.StopAt(step.speedBar);
        GoTo(kStartBowling);
        return true;
    default: return false;
    }
}

bool DeliveryInput::AcceptPitchPoint(Vector2 place)
{
    // The state stays the same while the camera returns, so this flag is what stops a second aim.
    if (m_HasAimed || !m_Setup.ability.area.Contains(place))
        return false;
    m_HasAimed = true;
    m_Marker.Place(place);
    m_Marker.Settle(m_Setup.driftRadians);
    GoTo(m_Setup.hasCamera ? BowlerDeliveryState::kAdjustPitchPointer : BowlerDeliveryState::kSelectDeliveryType);
    // Must follow GoTo, which has just set the view to Pitch.
    if (m_Setup.hasCamera)
        Show(BowlingView::BackToMark);
    return true;
}

bool DeliveryInput::AcceptType(Defines::BowlingDeliveryType type)
{
    if (std::ranges::count(m_Setup.ability.deliveries, type) == 0)
        return false;
    m_Type     = type;
    m_Movement = GetLeastMovement(type, m_Setup.isLeftArm);
    GoTo(BowlerDeliveryState::kAdjustSwingOrSpin);
    return true;
}

bool DeliveryInput::AcceptMovement(float amount)
{
    if (!std::isfinite(amount))
        return false;
    // A movement of 0 stays 0. Other amounts are limited, not refused: with most at 3 and a
    // movement of -1, an amount of 5 gives -3, or 3 if the delivery is reversible. The limits need
    // a most of at least 1.
    if (m_Movement != 0)
    {
        const float side = GetDeliveryKind(m_Type).isReversible ? amount : m_Movement;
        m_Movement       = std::copysign(std::clamp(std::abs(amount), 1.0f, m_Setup.ability.mostMovement), side);
    }
    GoTo(BowlerDeliveryState::kAdjustSpeedoMeter);
    return true;
}

void DeliveryInput::Steer(const Steering& steering, float seconds)
{
    if (m_State == BowlerDeliveryState::kAdjustPitchPointer && !m_HasAimed)
    {
        m_Marker.Drag(steering.drag, seconds);
        if (!steering.drag)
            m_Marker.Steer(steering.stick, seconds);
    }
    else if (m_State == BowlerDeliveryState::kAdjustSwingOrSpin && steering.drag)
        ChangeMovement(std::copysign(glm::length(*steering.drag), steering.drag->x) * MovementPerCanvasUnit * seconds);
    else if (m_State == BowlerDeliveryState::kAdjustSwingOrSpin)
        ChangeMovement(steering.stick.x * MovementPerSecond * seconds);
}

// Call it after Begin, which replaces the setup and with it these limits. AcceptPitchPoint then
// checks against the same range, and the marker moves to its fullest end.
void DeliveryInput::LimitLength(float from, float to)
{
    AimingArea& area = m_Setup.ability.area;
    area.min.y       = from;
    area.max.y       = to;
    m_Marker.SetArea(area);
    m_Marker.Place({ m_Marker.GetPlace().x, to });
}

void DeliveryInput::ChangeMovement(float change)
{
    if (m_Movement == 0)
        return;
    const float side = m_Movement < 0 ? -1.0f : 1.0f;
    const float size = (m_Movement + change) * side;
    // Sizes below 1 don't exist, so a reversible ball jumps across the gap: 1.2 with a change of
    // -0.5 becomes -1. Other deliveries stop at 1.
    if (size < 1 && GetDeliveryKind(m_Type).isReversible)
        m_Movement = -side;
    else
        m_Movement = std::clamp(size, 1.0f, m_Setup.ability.mostMovement) * side;
}

void DeliveryInput::Step(float seconds)
{
    if (!m_IsBegun)
        return;
    m_InView += seconds;
    m_Marker.Step(seconds);
    if (m_State == BowlerDeliveryState::kAdjustSpeedoMeter)
        m_SpeedLine.Step(seconds);
    // Show sets the clock back to 0, so the check below doesn't end the camera's way in the same
    // call.
    if (m_State == BowlerDeliveryState::kNone && m_View == BowlingView::Mark && m_InView >= FieldShownSeconds)
        Show(BowlingView::ToPitch);
    if (m_InView >= LongestCameraWay)
        OnCameraArrived();
}
