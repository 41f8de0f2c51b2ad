#pragma once

#include "engine/scenes/Component.h"

// Puts the in-stadium adverts on one material of its object's renderer, which keeps its own picture until a session has started.
class AdTextureLoader : public Component
{
    REFLECTED(AdTextureLoader);

protected:
    void OnStart() override;

private:
    void LoadAdTexture();

    int adMaterialIndex = 0;
};
