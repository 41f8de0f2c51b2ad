#pragma once

#include "engine/scenes/Component.h"

// Beside a virtual camera: it keeps what it looks at in the same size, however far that goes. The higher a ball flies, the more of the
// ground is seen below it.
class CamAutoZoom : public Component
{
    REFLECTED(CamAutoZoom);

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    void Zoom(float seconds);

    float m_BoundSize     = 20;  // metres from the lower to the upper edge of the picture
    float m_FovAdjustTime = 0.6f;
    float m_Narrowest     = 6;  // degrees
    float m_Widest        = 55;
};
