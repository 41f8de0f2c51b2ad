#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Crest;
class PlayerPortrait;
class Text;
struct SharedTeam;

// The card of a player before a match for several: first an empty seat, then the player's name, then the team.
class SeatCard : public Component
{
    REFLECTED(SeatCard);

public:
    void ShowEmpty();
    void ShowPlayer(const std::string& name);
    void ShowTeam(const SharedTeam& team);

private:
    Handle<GameObject>     m_FindingOpponent;
    Handle<GameObject>     m_Team;
    Handle<Text>           m_PlayerName;
    Handle<Text>           m_TeamName;
    Handle<Crest>          m_TeamLogo;
    Handle<PlayerPortrait> m_Captain;
};
