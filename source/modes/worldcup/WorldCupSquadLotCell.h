#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class Button;
class GameObject;
class PlayerPortrait;
class Text;
struct PlayerDetails;

// A player who can be chosen for the squad.
class WorldCupSquadLotCell : public Component
{
    REFLECTED(WorldCupSquadLotCell);

public:
    Listeners<int> onPressed;  // with the player's id

    void Initialize(const PlayerDetails& player, int team);
    void ShowSelected(bool isSelected);
    int  GetPlayer() const { return m_Id; }

private:
    void OnClick();

    Handle<Text>           m_PlayerName;
    Handle<Text>           m_PlayerType;
    Handle<Text>           m_Rating;
    Handle<PlayerPortrait> m_PlayerPortrait;
    Handle<GameObject>     m_SelectedTag;
    int                    m_Id = -1;
};
