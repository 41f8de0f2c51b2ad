#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// Words that a speech program says wrongly, each with a spelling that it says well. The file has lines of "word = spelling".
class Respellings
{
public:
    explicit Respellings(std::string_view file);

    std::string Respell(const std::string& word) const;  // capitals don't matter

private:
    std::map<std::string, std::string> m_Spellings;
};

// A Hindi word as the Hindi voice needs it. That voice drops every word with a nukta, says each nasal as "m", and says the
// vowel that a consonant carries also where Hindi doesn't (रन as "rana"). None if the word isn't all Devanagari.
std::optional<std::string> SpellForHindiVoice(std::string_view word);
