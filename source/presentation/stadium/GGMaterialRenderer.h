#pragma once

#include "engine/scenes/Component.h"

// Advertising boards that scroll to the next advertisement every few seconds. Their texture has eight, one above the other.
class GGMaterialRenderer : public Component
{
    REFLECTED(GGMaterialRenderer);

protected:
    void OnStart() override { StartMoveTexture(); }

private:
    void StartMoveTexture();
    void UpdateOffset(float offset);

    int   materialIndex = 0;
    float multiplyValue = 0.125f;  // the part of the texture for one advertisement
    float inTime        = 0.5f;    // seconds for scrolling
    float inDelayTime   = 5;       // seconds for which one is shown
    int   repetCount    = 0;
};
