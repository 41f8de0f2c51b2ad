#pragma once

#include <cstddef>
#include <vector>

inline constexpr int SamplesPerSecond = 44'100;

// One channel of a sound in the making: numbers around 0. Beyond 1 is too loud for a file, but not on the way there.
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

// As loud as it gets at its loudest moment.
Samples ToPeak(Samples samples);

// Adds a sound to another from a moment on. The other one grows if it must.
void Mix(Samples& into, const Samples& sound, float atSeconds = 0, float level = 1);
void Mix(Stereo& into, const Stereo& sound, float atSeconds = 0, float level = 1);

// From the left (-1) or right (1), equally loud everywhere.
void Mix(Stereo& into, const Samples& sound, float side, float atSeconds, float level = 1);

// Played faster, and so higher; below 1 slower and lower.
Samples Respeed(const Samples& samples, float factor);

// A loop that can't be heard to begin: its end runs on into its first seconds, which are blended over it.
Stereo MakeLoop(const Stereo& sound, float blendSeconds);

// The same for what was composed to the length of the loop: what rings on beyond it sounds at its beginning.
Stereo WrapAround(const Stereo& sound, std::size_t loopCount);
