#pragma once

#include "engine/Handle.h"
#include "modes/tournamentmenu/TournamentHome.h"

#include <vector>

class GameObject;
class RotateGlobe;
class TeamSign;
class Text;
namespace TournamentFactory
{
struct Match;
}

// The home screen of a crusade: one country after the other around the globe, until the player has beaten all or loses to one.
class TournamentMainMenu_Crusade : public TournamentHome
{
    REFLECTED(TournamentMainMenu_Crusade);

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void Step(int by);
    void OnRematch();
    void UpdateDetails();
    void ShowFixture();
    void PlaceMarkers();

    Handle<Text>        m_HeaderLabel;
    Handle<Text>        m_Matches;
    Handle<Text>        m_Won;
    Handle<Text>        m_Remaining;
    Handle<RotateGlobe> m_Globe;
    Handle<GameObject>  m_SampleMarker;
    Handle<TeamSign>    m_UserSign;
    Handle<TeamSign>    m_OpponentSign;
    Handle<Text>        m_LevelText;
    Handle<Text>        m_Desc;
    Handle<GameObject>  m_PlayButton;
    Handle<GameObject>  m_ResultButton;
    Handle<GameObject>  m_RematchButton;

    std::vector<Handle<GameObject>> m_Markers;           // one for each fixture
    std::size_t                     m_MatchIndex   = 0;  // the fixture that is shown
    std::size_t                     m_CurrentMatch = 0;  // the next to play; the number of fixtures after the last
};
