#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;
class Icon;
class PlayerPortrait;
class Text;
struct PlayerDetails;

// A player in a list: face, role, name, kind of bowling and ratings. The part SquadRow of UI/Setup/SquadRow.
class TourSelectTeamItem : public Component
{
    REFLECTED(TourSelectTeamItem);

public:
    struct Marks
    {
        int  number     = 0;  // in the batting order; 0: none is shown
        bool isCaptain  = false;
        bool isChosen   = false;  // tapped, and waiting for a second row
        bool isInEleven = false;
        bool isOverseas = false;  // only where their number is limited
    };

    void SetDetails(const PlayerDetails& player, int team, int row, const Marks& marks);

private:
    Handle<Text>           m_Number;
    Handle<PlayerPortrait> m_Face;
    Handle<Icon>           m_Role;
    Handle<Text>           m_Name;
    Handle<GameObject>     m_Overseas;
    Handle<GameObject>     m_CapText;
    Handle<GameObject>     m_InEleven;
    Handle<Text>           m_BowlingType;
    Handle<Text>           m_Batting;
    Handle<Text>           m_Bowling;
};

// Returns copies of the sample row, which are made when they are first needed. Those beyond `count` are hidden.
std::vector<TourSelectTeamItem*> ShowSquadRows(GameObject& sample, std::size_t count);
