/*
 * Lists the names in a table of sounds, and makes one of them by name.
 */
#include "baker/sound/SoundMaker.h"

std::vector<std::string> GetNames(std::span<const SoundMaker> makers)
{
    std::vector<std::string> names;
    for (const SoundMaker& maker : makers)
        names.emplace_back(maker.name);
    return names;
}

// The name must be in the table, because the search result is used directly.
Samples MakeSound(std::span<const SoundMaker> makers, std::string_view name, Random& random)
{
    return std::ranges::find(makers, name, &SoundMaker::name)->make(random);
}
