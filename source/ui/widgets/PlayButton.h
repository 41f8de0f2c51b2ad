#pragma once

#include "engine/ui/Button.h"

// The button for the next action during play. It keeps the focus, because arrow keys and the stick control the game.
class PlayButton : public Button
{
    REFLECTED(PlayButton);

public:
    bool Steer(Vector2 /*direction*/) override { return true; }
};
