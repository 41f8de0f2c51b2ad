#pragma once

#include "engine/scenes/Component.h"

// Keeps the rain in front of the main camera, because drops elsewhere aren't visible; farther away for a smaller field of view.
class Rain : public Component
{
    REFLECTED(Rain);

protected:
    void OnLateFrame() override;
};
