#pragma once

#include "engine/scenes/Component.h"

// Shows the in-stadium adverts on one material of its object's renderer. Until a session has started, the material keeps its
// own texture.
class AdTextureLoader : public Component
{
    REFLECTED(AdTextureLoader);

protected:
    void OnStart() override;

private:
    void LoadAdTexture();

    int adMaterialIndex = 0;
};
