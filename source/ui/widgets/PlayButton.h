#pragma once

#include "engine/ui/Button.h"

// The act that is meant now. It keeps the focus, because the arrow keys and the stick steer play.
class PlayButton : public Button
{
    REFLECTED(PlayButton);

public:
    bool Steer(Vector2 /*direction*/) override { return true; }
};
