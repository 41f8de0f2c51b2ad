#pragma once

#include "core/defines/PlayDefines.h"
#include "match/bowling/BowlerAbility.h"
#include "match/bowling/BowlingTypes.h"
#include "match/bowling/PitchMarker.h"
#include "match/bowling/SpeedLine.h"

// What is decided before a ball, one step after the other: where it pitches, what it is, how much it moves, how fast it comes.
// A player and the computer take the same steps. Whatever is pressed whenever, there is always a way on.
class DeliveryInput
{
public:
    // The next ball. Nothing can be decided until the camera is there.
    void Begin(const BowlerAbility& ability, int skill, bool isLeftArm, PerfectBand perfect = {});
    void OnCameraArrived();  // behind the bowler, or back there after he has aimed

    // Each is false, and nothing changes, if it means nothing now.
    bool Confirm(float driftRadians = 0);
    bool Choose(Defines::BowlingDeliveryType type);
    void Steer(Vector2 direction, float seconds);  // the marker, or how much the ball moves
    void Step(float seconds);

    // The computer needs no aim and no timing.
    void AimAt(Vector2 place) { m_Marker.Place(place); }
    void SetMovement(float amount);
    void StopLineAt(float place) { m_SpeedLine.StopAt(place); }

    BowlerDeliveryState          GetState() const { return m_State; }
    bool                         GetHasAimed() const { return m_HasAimed; }  // the marker may not be moved any more
    const PitchMarker&           GetMarker() const { return m_Marker; }
    const SpeedLine&             GetSpeedLine() const { return m_SpeedLine; }
    const BowlerAbility&         GetAbility() const { return m_Ability; }
    Defines::BowlingDeliveryType GetDeliveryType() const { return m_Type; }
    Defines::BowlingDeliveryType GetPreviousDeliveryType() const { return m_PreviousType; }

    // As the bowler sees it: below 0 to the left. From 1 to his most, or 0 for balls that don't move by his will.
    float GetMovement() const { return m_Movement; }

private:
    void GoTo(BowlerDeliveryState state);
    void ChangeMovement(float change);

    BowlerAbility                m_Ability;
    PitchMarker                  m_Marker;
    SpeedLine                    m_SpeedLine;
    BowlerDeliveryState          m_State        = BowlerDeliveryState::kNone;
    float                        m_InState      = 0;  // seconds; after he has aimed, since then
    bool                         m_HasAimed     = false;
    Defines::BowlingDeliveryType m_Type         = Defines::BowlingDeliveryType::kStraight;
    Defines::BowlingDeliveryType m_PreviousType = Defines::BowlingDeliveryType::kStraight;
    float                        m_Movement     = 0;
    bool                         m_IsLeftArm    = false;
};
