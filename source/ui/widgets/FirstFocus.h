#pragma once

#include "engine/scenes/Component.h"

// Stands on a control, which gets the focus of keys and gamepad each time it is shown.
class FirstFocus : public Component
{
    REFLECTED(FirstFocus);

protected:
    void OnEnable() override;
};
