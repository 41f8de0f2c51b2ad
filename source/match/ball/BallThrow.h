#pragma once

#include "engine/Math.h"
#include "match/ball/BallThrowInfo.h"

#include <optional>
#include <span>

// The targets of a fielder's throw.
struct ThrowChoices
{
    Vector3                  keeperStumps = Zero;
    Vector3                  bowlerStumps = Zero;
    std::optional<Vector3>   bowlerHands, keeperHands;  // none unless the bowler or keeper stands ready at the stumps
    bool                     areRunning = false;        // the batsmen
    std::span<const Vector3> bystanders;                // whom a throw to the hands should not hit
};

// The throw that arrives first. From nearby, while the batsmen run, the fielder aims at the stumps.
BallThrowInfo ChooseThrow(Vector3 from, const ThrowChoices& choices);

// The way of a throw. It arrives exactly where it is aimed. A flat one is harder when it goes to the hands, and softer at the
// stumps.
class BallThrow
{
public:
    BallThrow() = default;
    BallThrow(Vector3 from, Vector3 to, ThrowType type, bool isFlat);

    float   GetSeconds() const { return m_BounceSeconds + m_LastSeconds; }
    Vector3 GetPlace(float seconds) const;

private:
    Vector3 m_From          = Zero;
    Vector3 m_Velocity      = Zero;
    float   m_BounceSeconds = 0;  // 0: a throw without a bounce
    Vector3 m_LastFrom      = Zero;
    Vector3 m_LastVelocity  = Zero;
    float   m_LastSeconds   = 0;
    float   m_Gravity       = 0;
};
