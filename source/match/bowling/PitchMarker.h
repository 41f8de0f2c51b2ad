#pragma once

#include "engine/Math.h"
#include "match/bowling/BowlerAbility.h"

#include <optional>

// Where the ball will pitch. The player moves the marker; once the place is chosen, the marker drifts by the bowler's
// inaccuracy and shrinks. Places are across and along the pitch, in metres from its middle.
class PitchMarker
{
public:
    static constexpr Vector2 StartPlace{ -0.15f, 4.6f };
    static constexpr float   SettleSeconds = 0.5f;

    void Begin(const BowlerAbility& ability);
    // Moves there unless the player has already moved the marker.
    void Offer(Vector2 place);

    // The length of `direction` is the speed, up to 1.
    void Steer(Vector2 direction, float seconds);
    // `way` is how far a finger has moved since it came down, in canvas units. None: no finger is down, but after a quick drag the
    // marker is still on its way.
    void Drag(std::optional<Vector2> way, float seconds);
    void Place(Vector2 place);
    void SetArea(const AimingArea& area) { m_Area = area; }

    void Settle(float driftRadians);
    void Step(float seconds);

    Vector2 GetPlace() const { return m_Place; }
    bool    GetIsAsOffered() const { return m_Place == m_Offered; }
    Vector2 GetFinalPlace() const { return m_Place + m_MissSpeed * m_Settles; }
    float   GetScale() const { return m_Scale; }

private:
    void Move(Vector2 way) { m_Place = glm::clamp(m_Place + way, m_Area.min, m_Area.max); }

    AimingArea             m_Area;
    Vector2                m_Place   = StartPlace;
    Vector2                m_Offered = StartPlace;
    std::optional<Vector2> m_DraggedFrom, m_DraggedTo;
    float                  m_DragSpeed  = 0;
    float                  m_Scale      = 1;
    float                  m_Speed      = 0;
    float                  m_Drift      = 0;
    Vector2                m_MissSpeed  = { 0, 0 };  // the drift while the marker settles, and how fast it shrinks
    float                  m_ShrinkRate = 0;
    float                  m_Settles    = 0;  // seconds that are left to settle
};
