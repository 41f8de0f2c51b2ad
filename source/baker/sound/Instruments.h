#pragma once

#include "baker/sound/Samples.h"

#include <optional>
#include <span>
#include <string_view>

class Random;

// One that a score can name. It plays a note, such as "f#4", or a stroke of its own, for so many seconds and rings on
// after that. None for a note that it doesn't have.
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
