#pragma once

#include "engine/scenes/Component.h"

// Lets the player feel the ball on bat, pads and stumps, if he has asked for that in the settings.
class MatchVibration : public Component
{
    REFLECTED(MatchVibration);

protected:
    void OnCreate() override;
};
