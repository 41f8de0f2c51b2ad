#pragma once

#include "baker/sound/Samples.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

class Random;

// A sound's name, and the function that makes it. With other random numbers it makes another version.
struct SoundMaker
{
    const char* name;
    Samples (*make)(Random& random);
};

std::vector<std::string> GetNames(std::span<const SoundMaker> makers);
Samples                  MakeSound(std::span<const SoundMaker> makers, std::string_view name, Random& random);
