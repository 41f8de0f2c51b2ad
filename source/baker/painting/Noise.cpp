/*
 * Builds noise from a hash of whole coordinates, without stored state. RandomAt gives the value at
 * a grid point, SoftNoise blends the eight points around a place, and CloudNoise adds up finer and
 * finer SoftNoise layers.
 */
#include "baker/painting/Noise.h"

#include <cstdint>

namespace
{
std::uint32_t Scramble(std::uint32_t value)
{
    // Each step can be undone, so different inputs never collide. Zero stays zero, which is why
    // RandomAt adds 17 first.
    value ^= value >> 16;
    value *= 0x7feb352du;
    value ^= value >> 15;
    value *= 0x846ca68bu;
    value ^= value >> 16;
    return value;
}

int Wrap(int value, int period)
{
    // The remainder of a negative number is negative in C++, hence the second one: -1 with period
    // 4 gives 3.
    return period > 0 ? ((value % period) + period) % period : value;
}
}

float RandomAt(int x, int y, int z)
{
    std::uint32_t hash = Scramble(static_cast<std::uint32_t>(z) * 83492791u + 17u);
    hash               = Scramble(static_cast<std::uint32_t>(y) * 19349663u ^ hash);
    hash               = Scramble(static_cast<std::uint32_t>(x) * 73856093u ^ hash);
    // A float holds 24 bits exactly; with more, the result could round up to 1.
    return static_cast<float>(hash >> 8) / 16777216.0f;
}

float SoftNoise(Vector3 place, int period)
{
    const Vector3 cell = glm::floor(place);
    // This curve is flat at both ends, so neighbouring cells join without a visible crease.
    const Vector3 part = place - cell, soft = part * part * (3.0f - 2.0f * part);
    const int     x = static_cast<int>(cell.x), y = static_cast<int>(cell.y), z = static_cast<int>(cell.z);

    const auto corner = [&](int i, int j, int k) {
        return RandomAt(Wrap(x + i, period), Wrap(y + j, period), Wrap(z + k, period));
    };
    const auto layer = [&](int k) {
        return glm::mix(glm::mix(corner(0, 0, k), corner(1, 0, k), soft.x), glm::mix(corner(0, 1, k), corner(1, 1, k), soft.x),
                        soft.y);
    };
    return glm::mix(layer(0), layer(1), soft.z);
}

float CloudNoise(Vector3 place, int octaves, int period)
{
    constexpr float Shift = 7.3f;  // so that the cells of different octaves don't have the same borders

    float sum = 0, total = 0, share = 0.5f;
    for (int octave = 0; octave < octaves; ++octave)
    {
        sum += share * SoftNoise(place, period);
        total += share;
        share /= 2;
        place = place * 2.0f + (period > 0 ? 0.0f : Shift);
        // The place doubles too, so every octave repeats over the same original span. A period of
        // 0 stays 0.
        period *= 2;
    }
    // Dividing by the sum of the shares keeps the result within 0 to 1; `octaves` must be at least
    // 1.
    return sum / total;
}
