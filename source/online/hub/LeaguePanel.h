#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

class GameObject;
class Image;
class Text;

// Opens the table of the player's league, or says why there is none. `screen` is any component of the present one.
void OpenLeagueTable(Component& screen);

// The player's league on the card of the multiplayer home, with the button to its table.
class LeaguePanel : public Component
{
    REFLECTED(LeaguePanel);

protected:
    void OnEnable() override;

private:
    Routine Follow();
    void    Fill();
    void    OnTap() { OpenLeagueTable(*this); }

    Handle<GameObject> m_LockedLeagueBg;
    Handle<Image>      m_CurrentLeague;
    Handle<Text>       m_CurrentLeagueName;
    Handle<Text>       m_CurrentLeagueTimer;
    Handle<Text>       m_UnderMaintenanceText;  // in place of the timer
};
