#pragma once

#include "engine/scenes/Component.h"

// Boards of light, as grounds have them at night: every few seconds they show the next of their texture's eight advertisements, also while
// the game is paused.
class HoardingAnimation : public Component
{
    REFLECTED(HoardingAnimation);

protected:
    void OnLateFrame() override;

private:
    int   materialIndex     = 0;
    float m_SecondsOfAdvert = 8;
};
