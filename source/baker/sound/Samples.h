#pragma once

#include <cstddef>
#include <vector>

inline constexpr int SamplesPerSecond = 44'100;

// One channel of a sound, as numbers around 0. Values beyond 1 are too loud for a file, but allowed during processing.
using Samples = std::vector<float>;

struct Stereo
{
    Samples left;
    Samples right;
};

std::size_t CountOf(float seconds);
float       SecondsOf(const Samples& samples);

Samples operator*(Samples samples, float level);
Stereo  operator*(Stereo sound, float level);

// Changes the volume so that the highest peak is 1.
Samples ToPeak(Samples samples);

// Adds `sound` at `atSeconds`. `into` becomes longer if necessary.
void Mix(Samples& into, const Samples& sound, float atSeconds = 0, float level = 1);
void Mix(Stereo& into, const Stereo& sound, float atSeconds = 0, float level = 1);

// `side` is -1 for left and 1 for right. The loudness is the same everywhere.
void Mix(Stereo& into, const Samples& sound, float side, float atSeconds, float level = 1);

// Plays it faster and higher, or with a factor below 1 slower and lower.
Samples Respeed(const Samples& samples, float factor);

// Makes a loop without an audible start: the end of the sound is blended over its first seconds.
Stereo MakeLoop(const Stereo& sound, float blendSeconds);

// For a sound that was composed for the length of the loop: everything after this length is added to the start.
Stereo WrapAround(const Stereo& sound, std::size_t loopCount);
