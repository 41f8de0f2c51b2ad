#pragma once

#include "engine/Math.h"

// Random values that only depend on the position, so that different jobs get the same results.

float RandomAt(int x, int y = 0, int z = 0);  // 0 to below 1

// Smooth random values from 0 to 1, with about one hill per unit. With `period` the pattern repeats, for textures that tile.
float SoftNoise(Vector3 place, int period = 0);

// The sum of several SoftNoise layers, each with half the size and height of the last.
float CloudNoise(Vector3 place, int octaves, int period = 0);

// Turns smooth noise into sharp ridges, for folds and cracks.
inline float Ridge(float noise)
{
    const float height = 1 - std::abs(2 * noise - 1);
    return height * height;
}
