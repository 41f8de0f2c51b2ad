#pragma once

#include "core/sound/SoundEventID.h"

// Shouts of the fielding side, and gasps of the crowd. Silent in a replay.
void PlayFieldSound(SoundEventID sound, float delaySeconds = 0);
