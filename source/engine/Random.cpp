#include "engine/Random.h"

#include <cmath>

Random& Random::Play()
{
    static Random play;
    return play;
}

Random& Random::Other()
{
    static Random other(2);
    return other;
}

void Random::SetSeed(std::uint64_t seed)
{
    m_State = seed;
}

// SplitMix64, which gives good random numbers for every seed, including 0.
std::uint64_t Random::Next()
{
    m_State += 0x9e3779b97f4a7c15;
    std::uint64_t mixed = m_State;
    mixed               = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
    mixed               = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
    return mixed ^ mixed >> 31;
}

int Random::Int(int from, int end)
{
    if (from >= end)
        return from;

    const auto count = static_cast<std::uint64_t>(std::int64_t{ end } - from);
    return static_cast<int>(from + static_cast<std::int64_t>((Next() >> 32) * count >> 32));
}

float Random::Float(float from, float to)
{
    // As many steps as a float can distinguish between 0 and 1, including both ends.
    constexpr std::uint64_t Steps = (1u << 24) - 1;
    const float             part  = static_cast<float>(Next() >> 40) / static_cast<float>(Steps);
    return part < 1 ? from + (to - from) * part : to;
}

Vector3 Random::OnUnitSphere()
{
    // Marsaglia's method only needs a square root, which all machines round alike; sines differ.
    while (true)
    {
        const float x       = Float(-1, 1);
        const float y       = Float(-1, 1);
        const float squared = x * x + y * y;
        if (squared < 1)
        {
            const float width = 2 * std::sqrt(1 - squared);
            return { x * width, y * width, 1 - 2 * squared };
        }
    }
}
