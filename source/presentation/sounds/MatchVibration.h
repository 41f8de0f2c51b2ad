#pragma once

#include "engine/scenes/Component.h"

// Vibrates when the ball hits bat, pads or stumps, if the player has switched that on.
class MatchVibration : public Component
{
    REFLECTED(MatchVibration);

protected:
    void OnCreate() override;
};
