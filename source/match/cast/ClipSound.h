#pragma once

#include <string>

// What a clip wants to be heard: "SoundEvent,volume,lowest pitch,highest pitch".
void PlayClipSound(const std::string& sound);
