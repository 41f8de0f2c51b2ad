#pragma once

#include <string>

// Codes that are hard to guess and easy to type. They have no "c": a code that ends in "co" names a co-op room.
namespace KeyGenerator
{
inline constexpr int NoSeed = -1;

// The seed only shuffles the letters; which of them are taken, nobody can foresee. "na" for a size below 0.
std::string GenerateRandomKey(int size, int seed = NoSeed);
}
