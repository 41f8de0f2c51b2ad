#pragma once

#include "engine/Math.h"

// Randomness that depends on the place alone, so that any job paints any part with the same result.

float RandomAt(int x, int y = 0, int z = 0);  // 0 to below 1

// Soft random hills, 0 to 1, about one per unit. With a period the pattern repeats, for textures that tile.
float SoftNoise(Vector3 place, int period = 0);

// Hills on hills, each octave half as wide and half as high as the last.
float CloudNoise(Vector3 place, int octaves, int period = 0);

// Turns hills into sharp ridges: folds, cracks.
inline float Ridge(float noise)
{
    const float height = 1 - std::abs(2 * noise - 1);
    return height * height;
}
