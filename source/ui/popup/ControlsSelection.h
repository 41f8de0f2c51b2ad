#pragma once

#include "engine/scenes/Component.h"

// Asks a new player whether he wants to bat with a stick or with swipes.
class ControlsSelection : public Component
{
    REFLECTED(ControlsSelection);

private:
    void Choose(int controls);  // as the preference "GameControlls" has them
};
