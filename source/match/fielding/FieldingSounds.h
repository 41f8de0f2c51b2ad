#pragma once

#include "core/sound/SoundEventID.h"

// Gloves, appeals and gasps. A replay is silent.
void PlayFieldSound(SoundEventID sound);
