#pragma once

#include "baker/sound/Samples.h"

#include <span>

class Random;

// What sounds are made of. Frequencies are in hertz.

Samples MakeNoise(float seconds, Random& random);

// A wave that repeats itself. The pulse is the buzz of a voice or a horn before its throat shapes it.
enum class Waveform { Sine, Triangle, Saw, Pulse };
Samples MakeTone(Waveform waveform, float frequency, float seconds);
Samples MakeTone(Waveform waveform, const Samples& frequencies);  // one for each sample: for glides and vibrato

// A string, struck at once; softer ones are duller.
Samples MakePluck(float frequency, float seconds, float softness, Random& random);

enum class Keep { Low, High, Band };

// Sharpness 0.7 is plain; above 2 it whistles at its frequency.
Samples Filter(Samples samples, Keep keep, float frequency, float sharpness = 0.7f);
Samples Filter(Samples samples, Keep keep, const Samples& frequencies, float sharpness = 0.7f);

// One way in which a body rings when it is hit, such as a bat or a bell.
struct RingMode
{
    float frequency = 0;
    float seconds   = 0;  // until it is a thousandth as loud
    float level     = 1;
};
// All of them together, with a peak of 1.
Samples Ring(const Samples& hit, std::span<const RingMode> modes, float seconds);

// How loud it is at which moment; in between it changes evenly, and after the last it stays.
struct LevelAt
{
    float seconds = 0;
    float level   = 1;
};
Samples Shape(Samples samples, std::initializer_list<LevelAt> levels);
Samples MakeCurve(std::initializer_list<LevelAt> points, float seconds);

// Dies away evenly to the ear, to a thousandth after these seconds, and begins without a click.
Samples Decay(Samples samples, float seconds, float attackSeconds = 0.0005f);
