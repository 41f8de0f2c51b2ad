#include "modes/tourmenu/ArdentiaNews.h"

#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "modes/tourmenu/SquadNames.h"
#include "modes/tourmenu/TourHomeMenu.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/teams/PlayerPreview.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(ArdentiaNews)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_NewsSubHeader);
    FIELD(m_FirstNames);
    FIELD(m_LastNames);
    FIELD(m_Captain);
    METHOD(OnNext);
}

void ArdentiaNews::OnShow()
{
    const _Tour_Prefs&                   tour   = TourManager::Instance().GetTour();
    const SeriesSequence                 format = GetCurrentMatchFormate();
    const std::span<const PlayerDetails> squad  = tour.Get(format).squad;
    SetWords(m_NewsSubHeader, WithNames(fmt::format("{{}} {}-MAN SQUAD FOR {}", squad.size(), GetLabel(format)),
                                        { GetTeamTitle(tour.userTeam) }));
    m_FirstNames.Get()->SetPlainText(ListNames(squad.first(squad.size() / 2)));
    m_LastNames.Get()->SetPlainText(ListNames(squad.subspan(squad.size() / 2)));
    m_Captain.Get()->Show(0, tour.userTeam);
}

void ArdentiaNews::OnNext()
{
    TourManager::Instance().saveData();
    GetStateMachine()->SwitchState<TourHomeMenu>();
}

void ArdentiaNews::OnClickBack()
{
    TourManager::Instance().GetTour().Get(GetCurrentMatchFormate()).squad.clear();
    AnimatableState::OnClickBack();
}
