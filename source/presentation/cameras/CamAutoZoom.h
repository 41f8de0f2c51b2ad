#pragma once

#include "engine/scenes/Component.h"

#include <optional>

// Stands on the object of a CameraLookat: keeps its target the same size at any distance, and zooms out if other subjects must
// be visible.
class CamAutoZoom : public Component
{
    REFLECTED(CamAutoZoom);

public:
    // The field of view `seconds` after it was `now`, or its final value without `seconds`. `needed` just contains the
    // subjects.
    float GetLens(float now, float needed, float distance, std::optional<float> seconds) const;

private:
    float m_BoundSize     = 8;  // metres from the lower to the upper edge of the picture
    float m_FovAdjustTime = 0.35f;
    float m_Widest        = 45;  // degrees
};
