#pragma once

#include "baker/sound/Samples.h"

inline constexpr float EffectLoudness = -18;
inline constexpr float MusicLoudness  = -18;
inline constexpr float VoiceLoudness  = -13;
inline constexpr float CrowdLoudness  = -13;

// How loud the loudest four tenths of a second are to the ear, in LUFS: -14 is a loud song, -23 a calm broadcast.
float MeasureLoudness(const Stereo& sound);

// Every file of a kind is equally loud; how loud it plays is up to its AudioSource. Peaks that a file can't hold are pressed
// down gently, and a sound that is nearly all peak stays softer than asked.
Stereo SetLoudness(const Stereo& sound, float loudness);

// A single sound: without rumble, and only as long as it can be heard.
Stereo  FinishEffect(Stereo sound, float loudness = EffectLoudness);
Samples FinishVoice(Samples voice);
