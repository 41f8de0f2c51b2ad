#pragma once

#include <string>

// Codes that are hard to guess and easy to type. They don't contain "c", because the ending "co" marks a co-op room.
namespace KeyGenerator
{
inline constexpr int NoSeed = -1;

// The seed only shuffles the letters; which letters are used is always random. "na" for a size below 0.
std::string GenerateRandomKey(int size, int seed = NoSeed);
}
