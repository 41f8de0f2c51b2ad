#pragma once

#include "baker/sound/Samples.h"

// How a voice is spoken anew. The speaker stays the same: pitch moves without the sound of the mouth.
struct Melody
{
    float speed  = 1;
    float pitch  = 1;
    float range  = 1;  // how far it wanders from its middle
    float stress = 0;  // how much louder syllables are higher too

    // Factors of the pitch at even distances from the first sample to the last. None: it stays as it is.
    std::vector<float> tune;
};

Samples Sing(const Samples& voice, const Melody& melody);
