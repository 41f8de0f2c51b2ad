#pragma once

#include "engine/scenes/Component.h"

// Draws its object only while the camera is high enough to look over the stands. For things outside the stadium.
class SeenFromAbove : public Component
{
    REFLECTED(SeenFromAbove);

protected:
    void OnLateFrame() override;
};
