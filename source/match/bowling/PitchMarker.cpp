#include "match/bowling/PitchMarker.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr Vector2 SpeedByAxis{ 0.2f, 1 };  // slower across, because the pitch is narrow

// A drag moves the marker at a part of its full speed, and never further than the finger has moved: a marker that goes on while
// the finger rests would be at the end of the pitch within a second.
constexpr float   LongDrag       = 200;  // canvas units
constexpr float   ShortDragSpeed = 0.4f, LongDragSpeed = 0.8f;
constexpr Vector2 CanvasUnitsPerMetre{ 220, 70 };
}

void PitchMarker::Begin(const BowlerAbility& ability)
{
    *this  = {};
    m_Area = ability.area;
    Offer(StartPlace);
    m_Scale = ability.markerScale;
    m_Speed = ability.markerSpeed;
    m_Drift = ability.drift;
}

void PitchMarker::Offer(Vector2 place)
{
    if (!GetIsAsOffered())
        return;
    m_Offered = glm::clamp(place, m_Area.min, m_Area.max);
    Place(m_Offered);
}

void PitchMarker::Steer(Vector2 direction, float seconds)
{
    if (direction == Vector2(0))
        return;
    m_DraggedTo.reset();
    Move(direction * SpeedByAxis * (m_Speed * seconds / std::max(glm::length(direction), 1.0f)));
}

void PitchMarker::Drag(std::optional<Vector2> way, float seconds)
{
    if (way)
    {
        m_DraggedFrom = m_DraggedFrom.value_or(m_Place);
        m_DraggedTo   = *m_DraggedFrom + *way / CanvasUnitsPerMetre;
        m_DragSpeed   = m_Speed * (glm::length(*way) > LongDrag ? LongDragSpeed : ShortDragSpeed);
    }
    else
        m_DraggedFrom.reset();
    if (!m_DraggedTo)
        return;
    const Vector2 longest = SpeedByAxis * m_DragSpeed * seconds;
    Move(glm::clamp(*m_DraggedTo - m_Place, -longest, longest));
}

void PitchMarker::Place(Vector2 place)
{
    m_Place   = place;
    m_Settles = 0;
    m_DraggedTo.reset();
}

void PitchMarker::Settle(float driftRadians)
{
    m_MissSpeed  = Vector2(std::cos(driftRadians), std::sin(driftRadians)) * (m_Drift / SettleSeconds);
    m_ShrinkRate = (m_Scale - SmallestMarkerScale) / SettleSeconds;
    m_Settles    = SettleSeconds;
}

void PitchMarker::Step(float seconds)
{
    const float part = std::min(seconds, m_Settles);
    m_Place += m_MissSpeed * part;
    m_Scale -= m_ShrinkRate * part;
    m_Settles -= part;
}
