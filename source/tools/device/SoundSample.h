#pragma once

#include "engine/scenes/Component.h"

// Plays a sound: once, several times at once, and through the pause menu's filter, which opens slowly.
class SoundSample : public Component
{
    REFLECTED(SoundSample);

private:
    void PlayFireSound();
    void PlayFireSoundWithAddComponenet();
    void OpenFilter();
    void Celebrate();  // with the effect of a six
};
