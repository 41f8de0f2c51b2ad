#include "modes/tourmenu/TourResult.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tourmenu/SeriesTally.h"
#include "modes/tourmenu/TourBanner.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(TourResult)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TourDetailText);
    FIELD(m_Banner);
    FIELD(m_Score);
    FIELD(m_Series);
    FIELD(m_Slider);
    FIELD(m_Percentage);
}

void TourResult::OnShow()
{
    const TournamentPrefs& run = GetShownRun();
    SetWords(m_TourDetailText, GetTourTitle(TourManager::Instance().GetTour()));
    for (const SeriesSequence format : AllSeries)
        m_Series[static_cast<std::size_t>(format)].Get()->ShowSummary(TourManager::Instance().GetTour(), run, format);
    m_Banner.Get()->Show(TourManager::Instance().GetTour());

    const TournamentFactory::TeamRecord record = TournamentFactory::GetTeamRecord(run, run.userTeam);
    const float                         share  = static_cast<float>(record.won) / static_cast<float>(run.fixtures.size());
    SetWords(m_Score, fmt::format("{} : {}", record.won, record.lost));
    m_Slider.Get()->SetFillAmount(share);
    SetWords(m_Percentage, fmt::format("{:.1f} %", share * 100));
}
