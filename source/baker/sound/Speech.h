#pragma once

#include "baker/sound/Samples.h"

#include <optional>
#include <string>

enum class Narrator { EnglishMan, EnglishWoman, ScottishMan, HindiMan, HindiWoman };

struct VoiceStyle
{
    float speed      = 1;
    float pitch      = 1;
    float excitement = 0;  // 0 a dot ball, 1 a six off the last: higher, with more melody
};

// A text, spoken by the system's programs and then given the melody that they lack. None if a program is missing or fails.
std::optional<Samples> Speak(const std::string& text, Narrator narrator, const VoiceStyle& style = {});

// From a plain voice to one in a commentary box: near, full and evenly loud.
Samples ToBroadcast(Samples voice);
