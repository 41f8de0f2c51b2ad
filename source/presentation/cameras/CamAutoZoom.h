#pragma once

#include "engine/scenes/Component.h"

#include <optional>

// Beside a CameraLookat: keeps its target the same size however far it goes, and opens up for whatever else must be seen.
class CamAutoZoom : public Component
{
    REFLECTED(CamAutoZoom);

public:
    // The field of view `seconds` after it was `now`; without them, where it ends up. `needed` just holds the subjects.
    float GetLens(float now, float needed, float distance, std::optional<float> seconds) const;

private:
    float m_BoundSize     = 8;  // metres from the lower to the upper edge of the picture
    float m_FovAdjustTime = 0.35f;
    float m_Widest        = 45;  // degrees
    bool  m_OnlyNarrows   = false;
};
