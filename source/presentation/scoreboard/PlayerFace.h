#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Crest;
class PlayerPortrait;

// A player of the match on a card: his portrait, or his team's crest where there is no player.
class PlayerFace : public Component
{
    REFLECTED(PlayerFace);

public:
    void Show(int team, int playerId);  // -1: the team alone

private:
    Handle<Crest>          m_Crest;
    Handle<PlayerPortrait> m_Portrait;
};
