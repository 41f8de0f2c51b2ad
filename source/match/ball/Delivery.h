#pragma once

#include "core/defines/PlayDefines.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"

#include <array>
#include <optional>

struct BowlerDeliveryConfigurationKV;
struct PitchStats;

inline constexpr float BallRadius = 0.036f;  // metres, as real balls

// What a bowler puts into one ball.
struct BowlingEffort
{
    float             speedBar  = 1;     // where the bowler stopped it, from 0 to 1
    float             movement  = 0.5f;  // how much swing or spin the bowler puts on the ball, up to 1
    float             attribute = 75;    // the bowler's skill, up to 100
    bool              isLeftArm = false;
    float             wear      = 1;        // what the age of the ball leaves of swing and spin
    const PitchStats* pitch     = nullptr;  // null: an average pitch
};

// A ball as it was bowled. Once aimed, it knows its whole way if nobody touches it: through the air to where it pitches, off
// the pitch, and on to where it bounces again.
class Delivery
{
public:
    Delivery() = default;
    Delivery(const BowlerDeliveryConfigurationKV& row, const BowlingEffort& effort);

    void Aim(Vector3 release, Vector3 pitchPoint);

    Vector3 GetPlace(float seconds) const;  // from the release on
    Vector3 GetVelocity(float seconds) const;
    float   GetSecondsTo(float z) const;  // seconds after the release at which the ball is so far along the pitch
    Vector3 GetPlaceAt(float z) const { return GetPlace(GetSecondsTo(z)); }
    float   GetSecondsToPitch() const { return m_Legs[1].start; }

    BowlingStyle                 style        = BowlingStyle::None;
    Defines::BowlingDeliveryType type         = Defines::BowlingDeliveryType::kStraight;
    float                        speedKmh     = 0;
    float                        displayedKmh = 0;     // as the player reads it
    Vector3                      spin         = Zero;  // radians a second
    Vector3                      spinOffPitch = Zero;
    Vector3                      release      = Zero;
    Vector3                      pitchPoint   = Zero;

private:
    // From one touch of the ground to the next.
    struct Leg
    {
        Vector3 from         = Zero;
        Vector3 velocity     = Zero;
        Vector3 acceleration = Zero;
        float   start        = 0;  // seconds after the release
    };

    float                GetSwing(float kmh, float bend) const;
    Vector3              GetVelocityToReachTarget(float kmh, float bend) const;
    std::optional<float> GetBendOffPitch() const;  // none: it leaves the pitch along the line on which it was released
    Vector3              CalculateReflectionVelocityAtTimeAhead() const;
    const Leg&           FindLeg(float seconds) const;

    Vector3 m_Acceleration = Zero;  // of the table's row
    Vector3 m_AirDrag      = Zero;  // its cross product with the velocity is the drift after the bounce
    float   m_SwingPercent = 0;
    float   m_SpinPercent  = 0;
    float   m_Turn         = 0;
    float   m_Bounce       = 0;
    float   m_SpeedFactor  = 1;  // off the pitch

    std::array<Leg, 6> m_Legs;
};
