#pragma once

#include "engine/Math.h"
#include "match/bowling/BowlerAbility.h"

// Where the ball will pitch. The bowler moves it; when he has decided, it shows how exactly he aims. Places are across and along
// the pitch, in metres from its middle.
class PitchMarker
{
public:
    static constexpr Vector2 StartPlace{ -0.15f, 4.6f };
    static constexpr float   SettleSeconds = 0.5f;

    void Begin(const BowlerAbility& ability);

    // The direction's length is how fast, up to 1.
    void Steer(Vector2 direction, float seconds);
    void Place(Vector2 place) { m_Place = place; }

    // He misses a little, in this direction.
    void Settle(float radians);
    void Step(float seconds);

    Vector2 GetPlace() const { return m_Place; }
    float   GetScale() const { return m_Scale; }

private:
    AimingArea m_Area;
    Vector2    m_Place      = StartPlace;
    float      m_Scale      = 1;
    float      m_Speed      = 0;
    float      m_Drift      = 0;
    Vector2    m_MissSpeed  = { 0, 0 };  // while it settles, and how fast it shrinks then
    float      m_ShrinkRate = 0;
    float      m_Settles    = 0;  // for so many more seconds
};
