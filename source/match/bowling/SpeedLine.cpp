#include "match/bowling/SpeedLine.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
constexpr int TimesWithBand = 2;

// What is left of the band after a turn: a part of what it was, but not less than a part of what it was at first.
struct Shrinking
{
    int   fromSkill = 0;
    float ofFirst   = 0;
    float ofLast    = 0;
};
constexpr std::array Shrinkings{ Shrinking{ 78, 0.9f, 0.96f }, Shrinking{ 70, 0.75f, 0.916f }, Shrinking{ 60, 0.65f, 0.883f },
                                 Shrinking{ 0, 0.5f, 0.833f } };
}

void SpeedLine::Begin(float secondsToTop, int skill, PerfectBand perfect)
{
    m_Place      = 0;
    m_Speed      = 1 / secondsToTop;
    m_Skill      = skill;
    m_TimesAtTop = 0;
    m_Perfect    = perfect;
    m_FirstWidth = perfect.width;
}

void SpeedLine::Step(float seconds)
{
    m_Place += m_Speed * seconds;
    if (m_Place >= 0 && m_Place < 1)
        return;
    if (m_Speed > 0)
        ShrinkBand();
    m_Place = std::clamp(m_Place, 0.0f, 1.0f);
    m_Speed = -m_Speed;
}

void SpeedLine::ShrinkBand()
{
    ++m_TimesAtTop;
    const auto shrinking = std::ranges::find_if(Shrinkings, [&](const Shrinking& each) { return m_Skill >= each.fromSkill; });
    if (m_TimesAtTop > TimesWithBand || shrinking == Shrinkings.end())
        m_Perfect.width = 0;
    else
        m_Perfect.width = std::max(m_Perfect.width * shrinking->ofLast, m_FirstWidth * shrinking->ofFirst);
}

void SpeedLine::StopAt(float place)
{
    m_Place = place;
}

bool SpeedLine::GetIsPerfect() const
{
    return m_Perfect.width > 0 && std::abs(m_Place - m_Perfect.middle) <= m_Perfect.width / 2;
}
