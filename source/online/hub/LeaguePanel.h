#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"

class GameObject;
class Image;
class Text;

// The player's league on the card of the multiplayer home, with the button to its table.
class LeaguePanel : public Component
{
    REFLECTED(LeaguePanel);

protected:
    void OnEnable() override;

private:
    Routine Follow();
    void    Fill();
    void    OnTap();

    Handle<GameObject> m_LockedLeagueBg;
    Handle<Image>      m_CurrentLeague;
    Handle<Text>       m_CurrentLeagueName;
    Handle<Text>       m_CurrentLeagueTimer;
};
