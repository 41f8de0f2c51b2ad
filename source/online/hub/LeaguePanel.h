#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Image;
class Text;

// The player's league on the hub's card, and the way into its table.
class LeaguePanel : public Component
{
    REFLECTED(LeaguePanel);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    void Fill();
    void OnTap();

    Handle<GameObject> m_LockedLeagueBg;
    Handle<Image>      m_CurrentLeague;
    Handle<Text>       m_CurrentLeagueName;
    Handle<Text>       m_CurrentLeagueTimer;
};
