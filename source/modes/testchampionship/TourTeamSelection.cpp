/*
 * Lets the player pick a side for a tour while a globe turns to that side's country. The picker
 * holds the selection, and the other methods ask it for the team instead of keeping a copy.
 * ShowTeam reacts to a change, while OnUpdate keeps the crest over the country.
 */
#include "modes/testchampionship/TourTeamSelection.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "modes/tournamentmenu/RotateGlobe.h"
#include "modes/tournamentmenu/TournamentStateManager.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/teams/TeamPicker.h"
#include "ui/Crest.h"

REFLECT(TourTeamSelection)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Globe);
    FIELD(m_Marker);
    FIELD(m_Picker);
    METHOD(OnNext);
}

void TourTeamSelection::OnInitialize()
{
    m_Picker.Get()->onChanged.Add(this, &TourTeamSelection::ShowTeam);
}

void TourTeamSelection::OnShow()
{
    // When the player returns from the settings, the chosen side is still selected.
    m_Picker.Get()->SetTeams(GetShownRun().teamsInTournament, m_Picker.Get()->GetIndex());
    // Called directly, so the crest and globe are right even if SetTeams reports no change.
    ShowTeam();
}

void TourTeamSelection::ShowTeam()
{
    ShowCrest(m_Marker, m_Picker.Get()->GetTeam());
    m_Globe.Get()->rotateGlobeTo(GetCountryTarget(m_Picker.Get()->GetTeam()));
}

void TourTeamSelection::OnUpdate()
{
    // Looked up in each update because the globe may still be turning. Without a place the marker
    // is hidden.
    const std::optional<Vector2> place  = m_Globe.Get()->FindOnGlobe(GetCountryTarget(m_Picker.Get()->GetTeam()));
    // Scales the place to the globe's size: with a height of 400, an x of 0.5 becomes 100.
    const float                  radius = m_Globe.Get()->GetRect().GetSize().y / 2;
    GameObject&                  marker = m_Marker.Get()->GetGameObject();
    marker.SetActive(place.has_value());
    if (place)
        UiRect::Of(marker).SetPosition(*place * radius);
}

void TourTeamSelection::OnNext()
{
    TournamentStateManager::Instance()->OpenEntry(m_Picker.Get()->GetTeam());
}

void TourTeamSelection::OnClickBack()
{
    TournamentStateManager::Instance()->LeaveEntry();
}
