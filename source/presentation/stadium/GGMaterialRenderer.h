#pragma once

#include "engine/scenes/Component.h"

// Boards that roll on to the next advertisement every few seconds. Their texture has eight, one above the other.
class GGMaterialRenderer : public Component
{
    REFLECTED(GGMaterialRenderer);

protected:
    void OnStart() override { StartMoveTexture(); }

private:
    void StartMoveTexture();
    void UpdateOffset(float offset);

    int   materialIndex = 0;
    float multiplyValue = 0.125f;  // of the texture, for one advertisement
    float inTime        = 0.5f;    // seconds that it rolls
    float inDelayTime   = 5;       // and stands
    int   repetCount    = 0;
};
