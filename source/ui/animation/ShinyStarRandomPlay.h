#pragma once

#include "engine/scenes/Component.h"

// Stands on particles: emits them every ten seconds during a night match.
class ShinyStarRandomPlay : public Component
{
    REFLECTED(ShinyStarRandomPlay);

protected:
    void OnStart() override;

private:
    void Twinkle();
};
