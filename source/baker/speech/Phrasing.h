#pragma once

#include "baker/speech/VoiceScript.h"

#include <span>

class Respellings;

// A part of a line that is spoken without a pause. The speech programs say each phrase separately; this code adds the melody
// and the pauses.
struct SpokenPhrase
{
    enum class Ending { Falls, Exclaims, Asks, GoesOn };

    struct Word
    {
        std::string spelling;
        bool        isStressed = false;
    };

    std::vector<Word> words;
    Ending            ending       = Ending::Falls;
    float             pauseSeconds = 0;

    std::string GetText() const;  // for the speech program
};

// None if the line has no words, or one that its narrator can't say.
std::optional<std::vector<SpokenPhrase>> CutIntoPhrases(const VoiceLine& line, const Respellings& respellings);

// Joins the spoken phrases into the finished line.
Samples JoinPhrases(const VoiceLine& line, std::span<const SpokenPhrase> phrases, std::span<const Samples> voices);
