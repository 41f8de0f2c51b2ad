#include "match/bowling/PitchMarker.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SidewaysPart = 0.2f;  // of its speed: the pitch is long, not wide
constexpr float SettledScale = 0.5f;
}

void PitchMarker::Begin(const BowlerAbility& ability)
{
    m_Area    = ability.area;
    m_Place   = glm::clamp(StartPlace, m_Area.min, m_Area.max);
    m_Scale   = ability.markerScale;
    m_Speed   = ability.markerSpeed;
    m_Drift   = ability.drift;
    m_Settles = 0;
}

void PitchMarker::Steer(Vector2 direction, float seconds)
{
    const float length = glm::length(direction);
    const float metres = m_Speed * seconds / std::max(length, 1.0f);
    m_Place            = glm::clamp(m_Place + direction * Vector2(SidewaysPart, 1) * metres, m_Area.min, m_Area.max);
}

void PitchMarker::Settle(float radians)
{
    m_MissSpeed  = Vector2(std::cos(radians), std::sin(radians)) * (m_Drift / SettleSeconds);
    m_ShrinkRate = (m_Scale - SettledScale) / SettleSeconds;
    m_Settles    = SettleSeconds;
}

void PitchMarker::Step(float seconds)
{
    const float part = std::min(seconds, m_Settles);
    m_Place += m_MissSpeed * part;
    m_Scale -= m_ShrinkRate * part;
    m_Settles -= part;
}
