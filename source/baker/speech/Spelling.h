#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// Replaces words that a speech program says wrongly. The file has lines of "word = spelling".
class Respellings
{
public:
    explicit Respellings(std::string_view file);

    std::string Respell(const std::string& word) const;  // ignores capitals

private:
    std::map<std::string, std::string> m_Spellings;
};

// Spells a Hindi word for the Hindi voice, which skips words with a nukta, says every nasal as "m", and says inherent vowels
// that Hindi leaves out (रन as "rana"). None if the word isn't completely in Devanagari.
std::optional<std::string> SpellForHindiVoice(std::string_view word);
