#pragma once

#include "baker/sound/Samples.h"

#include <optional>
#include <span>
#include <string_view>

class Random;

// An instrument for scores. It plays a note, such as "f#4", or a stroke with a name, for the given seconds, and then rings out.
// None if it can't play the note.
struct Instrument
{
    std::string_view name;
    std::optional<Samples> (*play)(std::string_view note, float seconds, Random& random);
    float side  = 0;  // where it sits: -1 left, 1 right
    float echo  = 0.3f;
    float level = 1;
};

std::span<const Instrument> GetInstruments();

// "a4" is 440 hertz; "c#4" and "db4" are the same.
std::optional<float> ReadPitch(std::string_view note);
