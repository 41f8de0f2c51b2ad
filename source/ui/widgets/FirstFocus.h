#pragma once

#include "engine/scenes/Component.h"

// Beside a control: keys and gamepad start on it whenever it comes into view.
class FirstFocus : public Component
{
    REFLECTED(FirstFocus);

protected:
    void OnEnable() override;
};
