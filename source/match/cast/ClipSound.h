#pragma once

#include <string>

// Plays a sound that a clip describes: "SoundEvent,volume,lowest pitch,highest pitch".
void PlayClipSound(const std::string& sound);
