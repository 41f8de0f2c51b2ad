#pragma once

#include <array>

// How a thrown or hit thing moves on. Used by the ball itself, and by everything that draws its path.
namespace ProjectilePathUtility
{
// Place and velocity after some steps of `dt` seconds. Drag is the part of its speed that the thing loses in a second. Works
// for vectors of either precision.
template <class Vector>
std::array<Vector, 2> CalculateNewPos(Vector x, Vector v, Vector a, typename Vector::value_type drag, int deltaTimeCount,
                                      typename Vector::value_type dt)
{
    const auto kept = drag * dt < 1 ? 1 - drag * dt : 0;
    for (int step = 0; step < deltaTimeCount; ++step)
    {
        v = (v + a * dt) * kept;
        x += (v + a * (dt / 2)) * dt;
    }
    return { x, v };
}
}
