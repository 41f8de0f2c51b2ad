#pragma once

#include "engine/scenes/Component.h"

// For testing the field screen: starts a five-over match in which the player bowls first, and can make the next ball a free
// hit.
class FieldSettingTrial : public Component
{
    REFLECTED(FieldSettingTrial);

protected:
    void OnStart() override;

private:
    void OnFreeHit();
};
