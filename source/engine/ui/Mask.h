#pragma once

#include "engine/scenes/Component.h"

// What stands below its object is seen, and hit, only within its rect.
class Mask final : public Component
{
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Mask);
};
