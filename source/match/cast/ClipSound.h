#pragma once

#include <string>
#include <string_view>

// Plays a sound that a clip describes: "SoundEvent,volume,lowest pitch,highest pitch". A warning names whose clip is wrong.
void PlayClipSound(const std::string& sound, std::string_view actor);
