#pragma once

#include "baker/sound/Samples.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

class Random;

// One row of a recipe's list: a sound by name, and the function that makes it. Other luck gives another take.
struct SoundMaker
{
    const char* name;
    Samples (*make)(Random& random);
};

std::vector<std::string> GetNames(std::span<const SoundMaker> makers);
Samples                  MakeSound(std::span<const SoundMaker> makers, std::string_view name, Random& random);
