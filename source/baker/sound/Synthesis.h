#pragma once

#include "baker/sound/Samples.h"

#include <span>

class Random;

// Basic sounds and filters. Frequencies are in hertz.

Samples MakeNoise(float seconds, Random& random);

// The shape of a periodic wave. Pulse is the basis for voices and horns.
enum class Waveform { Sine, Triangle, Saw, Pulse };
Samples MakeTone(Waveform waveform, float frequency, float seconds);
Samples MakeTone(Waveform waveform, const Samples& frequencies);  // a frequency for each sample, for glides and vibrato

// A plucked string; softer ones are duller.
Samples MakePluck(float frequency, float seconds, float softness, Random& random);

enum class Keep { Low, High, Band };

// Sharpness 0.7 is neutral; above 2, the filter whistles at its frequency.
Samples Filter(Samples samples, Keep keep, float frequency, float sharpness = 0.7f);
Samples Filter(Samples samples, Keep keep, const Samples& frequencies, float sharpness = 0.7f);

// One tone of an object that rings when it is hit, such as a bat or a bell.
struct RingMode
{
    float frequency = 0;
    float seconds   = 0;  // until it has a thousandth of its loudness
    float level     = 1;
};
// Plays all modes together, with a peak of 1.
Samples Ring(const Samples& hit, std::span<const RingMode> modes, float seconds);

// A volume at a time. It changes evenly between two of them, and stays after the last.
struct LevelAt
{
    float seconds = 0;
    float level   = 1;
};
Samples Shape(Samples samples, std::initializer_list<LevelAt> levels);
Samples MakeCurve(std::initializer_list<LevelAt> points, float seconds);

// Fades evenly to a thousandth of the loudness over these seconds, and starts without a click.
Samples Decay(Samples samples, float seconds, float attackSeconds = 0.0005f);
