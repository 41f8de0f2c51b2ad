/*
 * Splits the text of a clip's sound event into a name and three numbers for the sound manager.
 * Replays stay silent, and incomplete text gives a warning instead of a sound.
 */
#include "match/cast/ClipSound.h"

#include "core/sound/SoundManager.h"
#include "engine/Log.h"

#include <fmt/format.h>

#include <array>
#include <cstdio>

void PlayClipSound(const std::string& sound, std::string_view actor)
{
    if (SoundManager::Instance().isReplay)
        return;
    std::array<char, 64> event{};
    float                volume = 0, lowest = 0, highest = 0;
    // The limit of 63 leaves room for the closing zero. A longer name stops before its comma, so
    // fewer than four values are read.
    if (std::sscanf(sound.c_str(), "%63[^,],%f,%f,%f", event.data(), &volume, &lowest, &highest) == 4)
        SoundManager::Instance().PlaySFXEventSound(event.data(), volume, lowest, highest);
    else
        Log::Warning(
            fmt::format("Wrong data filled in {} sfx event {}. It must be an event, a volume and two pitches.", actor, sound));
}
