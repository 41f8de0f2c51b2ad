#pragma once

#include "engine/scenes/Component.h"

// Beside particles: they twinkle every ten seconds while a match is played at night.
class ShinyStarRandomPlay : public Component
{
    REFLECTED(ShinyStarRandomPlay);

protected:
    void OnStart() override;

private:
    void Twinkle();
};
