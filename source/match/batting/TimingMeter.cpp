#include "match/batting/TimingMeter.h"

#include "data/tables/DifficultyTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "match/batting/SwingVerdict.h"

#include <array>

REFLECT(TimingMeter)
{
    FIELD(m_Zones);
    FIELD(m_TimingBall);
    FIELD(m_Names);
    FIELD(m_InGreen);
    FIELD(m_Verdict);
}

void TimingMeter::ShowZones(const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier)
{
    // The perfect zone lies around the middle. The outer zones share the rest of each half.
    const TimingMeterMod_ML mod     = modifier ? *modifier : TimingMeterMod_ML();
    const float             perfect = zones.Perfect * (1 + mod.Perfect);
    const float             early   = zones.EarlyPerfect * (1 + mod.EarlyPerfect);
    const float             late    = zones.LatePerfect * (1 + mod.LatePerfect);
    m_GreenFrom                     = (perfect + 2 * early) / 100;
    m_GreenTo                       = -(perfect + 2 * late) / 100;
    const std::array shares{ 50 - perfect / 2 - early, early, perfect, late, 50 - perfect / 2 - late };
    for (std::size_t i = 0; i < shares.size() && i < m_Zones.size(); ++i)
        if (UiRect* zone = m_Zones[i].Get())
            zone->SetGrow(std::max(0.0f, shares[i]));
}

void TimingMeter::ShowMarker(float part)
{
    if (GameObject* glow = m_InGreen.Get())
        glow->SetActive(part < m_GreenFrom && part > m_GreenTo);
    if (UiRect* marker = m_TimingBall.Get())
        marker->SetPosition({ -std::clamp(part, -1.0f, 1.0f) * marker->GetParent()->GetSize().x / 2, marker->GetPosition().y });
}

void TimingMeter::ShowVerdict(const SwingVerdict& verdict)
{
    constexpr Color Colors[] = { { 1, 1, 1, 1 }, { 0.49f, 0.94f, 0.71f, 1 }, { 1, 0.72f, 0.33f, 1 } };

    if (GameObject* names = m_Names.Get())
        names->SetActive(verdict.words.empty());
    if (Text* text = m_Verdict.Get())
    {
        text->SetText(verdict.words);
        text->SetColor(Colors[static_cast<std::size_t>(verdict.tone)]);
    }
}
