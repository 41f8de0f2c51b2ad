#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Crest;
class PlayerPortrait;

// Shows a player's portrait on a card, or the team's crest if there is no player.
class PlayerFace : public Component
{
    REFLECTED(PlayerFace);

public:
    void Show(int team, int playerId);  // `playerId` -1: only the team

private:
    Handle<Crest>          m_Crest;
    Handle<PlayerPortrait> m_Portrait;
};
