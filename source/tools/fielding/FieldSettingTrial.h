#pragma once

#include "engine/scenes/Component.h"

// Starts a five-over match in which the player bowls first, and can make the next ball a free hit: for trying the field screen.
class FieldSettingTrial : public Component
{
    REFLECTED(FieldSettingTrial);

protected:
    void OnStart() override;

private:
    void OnFreeHit();
};
