#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class TeamSign;

// The older screen with both elevens before a match. SquadLoadingPanel has replaced it.
class UISquadLoading : public Component
{
    REFLECTED(UISquadLoading);

protected:
    void OnEnable() override;

private:
    Routine InitializeFinal11List();

    Handle<TeamSign>   m_UserTeamIcon;
    Handle<TeamSign>   m_OpponentTeamIcon;
    Handle<GameObject> m_UserSample;
    Handle<GameObject> m_OpponentSample;
};
