#pragma once

#include "engine/scenes/Component.h"

// Everything below its object is only visible, and hit, within its rect.
class Mask final : public Component
{
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Mask);
};
