#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The words of the game in the player's language: content/Texts/en.json and so on, each a list of terms with their texts.
class Language : public Service<Language>
{
public:
    Language();

    // "en", "hi". Every text follows at once, and the next start begins with it. Refused, with a message in the log, if there
    // is no such table.
    bool                     Choose(std::string_view language);
    const std::string&       GetChosen() const { return m_Chosen; }
    std::vector<std::string> GetAll() const;

    // In English if the language lacks it; the term itself if nobody has it.
    const std::string& Translate(const std::string& term) const;
    bool               GetHasTerm(const std::string& term) const { return m_Texts.contains(term); }

    // For words as they stand in code and scene files: every Text shows them this way. Letter case doesn't matter, and "#" in
    // the table stands for any number. What isn't there as a whole is looked up line by line,
    // and words that nobody has translated stay as they are.
    //     "# coins for you": "# सिक्के आपके"
    std::string TranslateWords(std::string_view words) const;

    // What TranslateWords looks up: in small letters, and with "#" for each number, such as 48,250 or 1.5.
    static std::string Fold(std::string_view words, std::vector<std::string_view>* numbers = nullptr);

    Listeners<> onChanged;

private:
    using Table = std::unordered_map<std::string, std::string>;
    static bool ReadInto(std::string_view language, Table& table);
    bool        Load(std::string_view language);

    std::string m_Chosen;
    Table       m_Texts;
    Table       m_Words;  // of the chosen language, by their folded originals; none in the original
};
