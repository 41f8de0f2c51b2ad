#pragma once

#include "engine/scenes/Component.h"

// LED boards for night matches: every few seconds they show the next of eight advertisements in their texture, also while the
// game is paused.
class HoardingAnimation : public Component
{
    REFLECTED(HoardingAnimation);

protected:
    void OnLateFrame() override;

private:
    int   materialIndex     = 0;
    float m_SecondsOfAdvert = 8;
};
