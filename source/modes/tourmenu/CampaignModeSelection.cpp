#include "modes/tourmenu/CampaignModeSelection.h"

#include "core/defines/ManagerTypes.h"
#include "core/events/Toasts.h"
#include "core/util/Dates.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "modes/tourmenu/TourBanner.h"
#include "modes/tourmenu/TourPlaying16Selection.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "setup/options/Grounds.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(CampaignModeSelection)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Note);
    FIELD(m_Series);
    FIELD(m_AddButtons);
    FIELD(m_NextButton);
    METHOD(OnClickAddMatch);
    METHOD(OnNext);
}

namespace
{
DropDown& GetPositions(const GameObject& panel)
{
    return *panel.FindBelow("Position")->Get<DropDown>();
}

GameObject& GetMatchRow(const GameObject& panel, int match)
{
    return *panel.FindBelow(fmt::format("Match{}", match + 1));
}

std::chrono::sys_days GetToday()
{
    const std::chrono::seconds now(Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks()));
    return std::chrono::floor<std::chrono::days>(std::chrono::sys_seconds(now));
}

std::vector<std::string> CountUpTo(std::size_t last)
{
    std::vector<std::string> numbers;
    for (std::size_t i = 1; i <= last; ++i)
        numbers.push_back(std::to_string(i));
    return numbers;
}
}

void CampaignModeSelection::OnInitialize()
{
    // The same names as on the page of the ground, which opens before each match.
    std::vector<std::string> cities;
    m_Grounds = ListGroundTags();
    for (const StadiumTags ground : m_Grounds)
        cities.emplace_back(GetGroundCity(ground));

    for (const SeriesSequence format : AllSeries)
    {
        const GameObject& panel = *m_Series[static_cast<std::size_t>(format)].Get();
        GetPositions(panel).onChanged.Add(*this, [this, format](int position) {
            ChoosePosition(TourManager::Instance().GetTour(), format, position);
            Rebuild();
        });
        for (int match = 0; match < TourSeries::MostMatches; ++match)
        {
            DropDown& venue = *GetMatchRow(panel, match).FindBelow("Venue")->Get<DropDown>();
            venue.SetOptions(cities);
            venue.onChanged.Add(*this, [this, format, match](int chosen) {
                TourManager::Instance().GetTour().Get(format).stadiums[static_cast<std::size_t>(match)] =
                    static_cast<int>(m_Grounds[static_cast<std::size_t>(chosen)]);
                TourManager::Instance().saveData();
            });
            Button& remove = *GetMatchRow(panel, match).FindBelow("RemoveButton")->Get<Button>();
            remove.onClick.Add(*this, [this, format, match, &remove] { OnClickRemoveMatch(format, match, remove); });
        }
    }
}

void CampaignModeSelection::OnShow()
{
    SetWords(m_Note, GetTourTitle(TourManager::Instance().GetTour()));
    Rebuild();
    // Next refuses an empty tour.
    const bool isEmpty = GetPlayingOrder(TourManager::Instance().GetTour()).empty();
    Ui::Get().focus.Offer(isEmpty ? m_AddButtons.front().Get() : m_NextButton.Get());
}

void CampaignModeSelection::Rebuild()
{
    _Tour_Prefs& tour              = TourManager::Instance().GetTour();
    tour.matchDates                = MakeMatchDates(tour, GetToday());
    const std::size_t seriesPlayed = GetPlayingOrder(tour).size();
    for (const SeriesSequence format : AllSeries)
    {
        const GameObject& panel  = *m_Series[static_cast<std::size_t>(format)].Get();
        const TourSeries& series = tour.Get(format);
        DropDown&         order  = GetPositions(panel);
        order.GetGameObject().SetActive(series.matches > 0);
        panel.FindBelow("Nothing")->SetActive(series.matches == 0);
        order.SetOptions(CountUpTo(seriesPlayed));
        order.SetChosen(series.position);
        m_AddButtons[static_cast<std::size_t>(format)].Get()->SetIsInteractable(series.matches < TourSeries::MostMatches);
        for (int match = 0; match < TourSeries::MostMatches; ++match)
        {
            GameObject& row = GetMatchRow(panel, match);
            row.SetActive(match < series.matches);
            row.FindBelow("MatchIndex")->Get<Text>()->SetText(GetMatchTitle(format, match) + "-VENUE");
            row.FindBelow("MatchDate")->Get<Text>()->SetText(GetMatchDate(tour, format, match));
            const auto ground = static_cast<StadiumTags>(series.stadiums[static_cast<std::size_t>(match)]);
            row.FindBelow("Venue")->Get<DropDown>()->SetChosen(
                static_cast<int>(std::ranges::find(m_Grounds, ground) - m_Grounds.begin()));
        }
    }
    TourManager::Instance().saveData();
}

void CampaignModeSelection::OnClickAddMatch(int format)
{
    AddMatch(TourManager::Instance().GetTour(), static_cast<SeriesSequence>(format));
    Rebuild();
    if (!m_AddButtons[static_cast<std::size_t>(format)].Get()->GetIsInteractable())
        Ui::Get().focus.Set(m_NextButton.Get());  // the series is full
}

void CampaignModeSelection::OnClickRemoveMatch(SeriesSequence format, int match, Button& button)
{
    PointerWatch::Get().OnMeaningChanged(button);  // the next match moves up, and a double tap would remove that too
    RemoveMatch(TourManager::Instance().GetTour(), format, match);
    Rebuild();
}

void CampaignModeSelection::OnNext()
{
    if (GetPlayingOrder(TourManager::Instance().GetTour()).empty())
        return Toasts::Raise("PLEASE SELECT AT LEAST ONE MATCH.");
    GetStateMachine()->SwitchState<TourPlaying16Selection>();
}

// The tickets are already paid, so there is no way back to the team selection. If the player leaves, the plan is kept.
void CampaignModeSelection::OnClickBack()
{
    TournamentStateManager::Instance()->AskToLeave();
}
