#pragma once

#include "baker/sound/Samples.h"

inline constexpr float EffectLoudness = -18;
inline constexpr float MusicLoudness  = -18;
inline constexpr float VoiceLoudness  = -13;
inline constexpr float CrowdLoudness  = -13;

// The perceived loudness of the loudest 0.4 seconds, in LUFS: -14 is a loud song, -23 a calm broadcast.
float MeasureLoudness(const Stereo& sound);

// Gives all files of a kind the same loudness; their volume in the game is set by the AudioSource. Peaks that are too high
// are reduced gently. A sound that is nearly all peak stays softer than `loudness`.
Stereo SetLoudness(const Stereo& sound, float loudness);

// For a single sound: removes low rumble and inaudible parts.
Stereo  FinishEffect(Stereo sound, float loudness = EffectLoudness);
Samples FinishVoice(Samples voice);
