#pragma once

#include "baker/sound/Melody.h"

#include <optional>
#include <string>
#include <vector>

enum class Narrator { EnglishMan, EnglishWoman, ScottishMan, HindiMan };

struct VoiceStyle
{
    float speed      = 1;
    float pitch      = 1;
    float excitement = 0;  // 0 a dot ball, 1 a six off the last: higher, with more melody
};

// Speaks texts with the system's programs: flite for English, festival for Hindi. None if the program is missing or fails.
// Festival needs a second to start, so pass many texts at once.
std::optional<std::vector<Samples>> Pronounce(const std::vector<std::string>& texts, Narrator narrator);

// The speed, pitch and range of a narrator who is this excited.
Melody MelodyOf(const VoiceStyle& style);

// One text, pronounced and given that melody.
std::optional<Samples> Speak(const std::string& text, Narrator narrator, const VoiceStyle& style = {});

// Makes a plain voice sound like a commentator's: near, full and evenly loud.
Samples ToBroadcast(Samples voice);
