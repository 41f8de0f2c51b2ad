#pragma once

#include "engine/scenes/Component.h"

// Asks a new player whether he wants to bat with a joystick or with swipes.
class ControlsSelection : public Component
{
    REFLECTED(ControlsSelection);

private:
    void Choose(int controls);  // the value of the preference "GameControlls"
};
