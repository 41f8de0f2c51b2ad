#pragma once

#include "baker/speech/VoiceScript.h"

#include <span>

class Respellings;

// What is said in one breath. The speech programs say each on its own; its tune and the pause after it are ours.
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

// None if the line has no word, or one that its narrator can't say.
std::optional<std::vector<SpokenPhrase>> CutIntoPhrases(const VoiceLine& line, const Respellings& respellings);

// The line as it is broadcast, from its phrases as the speech program said them.
Samples JoinPhrases(const VoiceLine& line, std::span<const SpokenPhrase> phrases, std::span<const Samples> voices);
