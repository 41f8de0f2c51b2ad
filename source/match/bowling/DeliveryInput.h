#pragma once

#include "core/defines/PlayDefines.h"
#include "match/bowling/BowlerAbility.h"
#include "match/bowling/BowlingPlan.h"
#include "match/bowling/BowlingTypes.h"
#include "match/bowling/PitchMarker.h"
#include "match/bowling/SpeedLine.h"
#include "match/gameplay/Commands.h"

#include <optional>

// How the player moves the marker, or changes the amount of swing or spin, in this step.
struct Steering
{
    Vector2                stick{ 0, 0 };  // of a gamepad, or the keys: how fast, up to 1
    std::optional<Vector2> drag;           // how far a finger has moved since it came down, in canvas units
};

struct DeliverySetup
{
    BowlerAbility     ability;
    SpeedBarSituation speedBar;
    bool              isLeftArm    = false;
    bool              hasCamera    = true;  // false: no wait for the camera above the pitch
    float             driftRadians = 0;
};

// The choices of a delivery, one step after the other: where the ball pitches, which kind it is, how much it moves, how fast it
// is. A player, the computer, a script and a peer all end each step with a DeliveryCommand.
class DeliveryInput
{
public:
    void Begin(const DeliverySetup& setup);
    void Stop();  // nothing can be decided until the next Begin

    // The current step with its present value: what the OK button sends.
    DeliveryCommand GetStep() const;
    // False, and nothing changes, if this isn't the current step or if its value is impossible. Ending the step kNone cuts the
    // look at the field short.
    bool            Accept(const DeliveryCommand& step);

    void Steer(const Steering& steering, float seconds);
    void Step(float seconds);
    void OnCameraArrived();
    void OnRunUp() { GoTo(BowlerDeliveryState::kReadyToBowl); }
    void OfferPlace(Vector2 place) { m_Marker.Offer(place); }
    void PlaceMarker(Vector2 place) { m_Marker.Place(place); }
    void LimitLength(float from, float to);  // the marker moves to the fuller end

    bool                         GetIsBegun() const { return m_IsBegun; }
    BowlerDeliveryState          GetState() const { return m_State; }
    BowlingView                  GetView() const { return m_View; }
    bool                         GetHasAimed() const { return m_HasAimed; }  // the marker is fixed
    const PitchMarker&           GetMarker() const { return m_Marker; }
    const SpeedLine&             GetSpeedLine() const { return m_SpeedLine; }
    const BowlerAbility&         GetAbility() const { return m_Setup.ability; }
    Defines::BowlingDeliveryType GetDeliveryType() const { return m_Type; }
    PlannedBall                  GetBall() const;  // what is decided so far

    // As the bowler sees it: below 0 is to the left. Its size is from 1 to the bowler's most, or 0 for deliveries whose
    // movement can't be chosen.
    float GetMovement() const { return m_Movement; }

private:
    void GoTo(BowlerDeliveryState state);
    void Show(BowlingView view);
    bool AcceptPitchPoint(Vector2 place);
    bool AcceptType(Defines::BowlingDeliveryType type);
    bool AcceptMovement(float amount);
    void ChangeMovement(float change);

    DeliverySetup                m_Setup;
    PitchMarker                  m_Marker;
    SpeedLine                    m_SpeedLine;
    BowlerDeliveryState          m_State    = BowlerDeliveryState::kNone;
    BowlingView                  m_View     = BowlingView::Mark;
    float                        m_InView   = 0;  // seconds in the current view
    bool                         m_IsBegun  = false;
    bool                         m_HasAimed = false;
    Defines::BowlingDeliveryType m_Type     = Defines::BowlingDeliveryType::kStraight;
    float                        m_Movement = 0;
};
