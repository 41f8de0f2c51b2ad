#pragma once

#include "baker/sound/Samples.h"

// Changes the melody of a recorded voice, without changing the speaker.
struct Melody
{
    float speed  = 1;
    float pitch  = 1;
    float range  = 1;  // how much it varies around its average
    float stress = 0;  // how much higher louder syllables are

    // Factors for the pitch, evenly spread from the first sample to the last. Empty: unchanged.
    std::vector<float> tune;
};

Samples Sing(const Samples& voice, const Melody& melody);
