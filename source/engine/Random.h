#pragma once

#include "engine/Math.h"

#include <cstdint>
#include <span>
#include <utility>

// A seeded stream of random numbers, the same on every machine.
class Random
{
public:
    explicit Random(std::uint64_t seed = 1) { SetSeed(seed); }

    // For everything that decides play. Only use it in an order that doesn't depend on the frame rate, so that all devices and
    // replays get the same numbers.
    static Random& Play();
    // For everything else: menus, sounds, crowds.
    static Random& Other();

    void SetSeed(std::uint64_t seed);

    int     Int(int from, int end);       // never `end`; `from` if the range is empty
    float   Float(float from, float to);  // both ends are possible
    float   Part() { return Float(0, 1); }
    Vector3 OnUnitSphere();

    template <class T>
    void Shuffle(std::span<T> items)
    {
        for (std::size_t i = items.size(); i > 1; --i)
            std::swap(items[i - 1], items[static_cast<std::size_t>(Int(0, static_cast<int>(i)))]);
    }

private:
    std::uint64_t Next();

    std::uint64_t m_State = 0;
};
