#pragma once

#include "engine/scenes/Component.h"

// Rain only falls where it is seen: this keeps its drops in front of the main camera, further away for a longer lens.
class Rain : public Component
{
    REFLECTED(Rain);

protected:
    void OnLateFrame() override;
};
