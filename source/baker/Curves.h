#pragma once

#include "engine/Math.h"

// 0 up to `from`, 1 beyond `to`, with a smooth transition in between. `from` may be the higher one.
inline float SmoothStep(float from, float to, float value)
{
    const float part = Clamp01((value - from) / (to - from));
    return part * part * (3 - 2 * part);
}
