#include "modes/tourmenu/TourStatistics.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournamentmenu/PlayerFigure.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

using namespace TournamentFactory;

REFLECT(TourStatistics)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Formats);
    FIELD(m_Tabs);
    FIELD(m_TextHeader);
    FIELD(m_GainText);
    FIELD(m_MsgText);
    FIELD(m_Leaders);
}

void TourStatistics::OnInitialize()
{
    m_Formats.Get()->onChosen.Add(*this, [this](int) {
        m_Tabs.Get()->SetChosen(0);
        Fill();
    });
    m_Tabs.Get()->onChosen.Add(*this, [this](int) { Fill(); });
}

void TourStatistics::OnShow()
{
    m_Formats.Get()->SetChosen(static_cast<int>(GetCurrentMatchFormate()));
    m_Tabs.Get()->SetChosen(0);
    Fill();
}

void TourStatistics::Fill()
{
    const auto list   = m_Tabs.Get()->GetChosen() == 0 ? StatsSubCategories::MOST_RUNS : StatsSubCategories::MOST_WICKETS;
    const auto format = static_cast<SeriesSequence>(m_Formats.Get()->GetChosen());
    const std::vector<PlayerStat> leaders = GetLeaders(GetShownRun(), list, GetMatchCategory(format));
    SetWords(m_TextHeader, GetTitle(list));
    SetWords(m_GainText, list == StatsSubCategories::MOST_RUNS ? "RUNS" : "WICKETS");
    SetShown(m_MsgText, leaders.empty());
    ShowLeaders(m_Leaders, leaders, list);
}
