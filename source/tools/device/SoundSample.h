#pragma once

#include "engine/scenes/Component.h"

// One sound: once, over itself, and through the filter of the pause menu, which opens slowly.
class SoundSample : public Component
{
    REFLECTED(SoundSample);

private:
    void PlayFireSound();
    void PlayFireSoundWithAddComponenet();
    void OpenFilter();
    void Celebrate();  // with the effect of a six
};
