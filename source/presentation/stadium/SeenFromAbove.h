#pragma once

#include "engine/scenes/Component.h"

// For what the stands hide from everybody on the field: it is drawn only while the camera stands high enough to look over them.
class SeenFromAbove : public Component
{
    REFLECTED(SeenFromAbove);

protected:
    void OnLateFrame() override;
};
