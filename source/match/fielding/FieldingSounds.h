#pragma once

#include "core/sound/SoundEventID.h"

// The side's shouts, and its gasps at a near thing. A replay is silent.
void PlayFieldSound(SoundEventID sound, float delaySeconds = 0);
