#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Icon;
class PlayerPortrait;
class Text;
struct PlayerDetails;

// One player in a list: his face, role, name and ratings. The part SquadRow of UI/Setup/SquadRow.
class TourSelectTeamItem : public Component
{
    REFLECTED(TourSelectTeamItem);

public:
    struct Marks
    {
        int  number     = 0;  // in the batting order; 0: none is shown
        bool isCaptain  = false;
        bool isChosen   = false;  // waits for a second row to be tapped
        bool isInEleven = false;
    };

    void SetDetails(const PlayerDetails& player, int team, int row, const Marks& marks);

private:
    Handle<Text>           m_Number;
    Handle<PlayerPortrait> m_Face;
    Handle<Icon>           m_Role;
    Handle<Text>           m_Name;
    Handle<GameObject>     m_CapText;
    Handle<GameObject>     m_InEleven;
    Handle<Text>           m_Batting;
    Handle<Text>           m_Bowling;
};

// Copies of the sample row below its parent, made when they are first needed. Those beyond `count` are hidden.
std::vector<TourSelectTeamItem*> ShowSquadRows(GameObject& sample, std::size_t count);
