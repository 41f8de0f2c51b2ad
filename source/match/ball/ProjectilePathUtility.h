#pragma once

#include <array>

// How a thrown or hit thing moves on. The ball itself flies so, and everything that draws its path.
namespace ProjectilePathUtility
{
// Place and velocity after some steps of `dt` seconds. Drag is the part of its speed that it loses in a second. For vectors of
// either precision.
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
