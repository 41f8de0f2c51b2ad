#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The game's texts in the player's language, from content/Texts: lists of terms with their texts.
class Language : public Service<Language>
{
public:
    Language();

    // "en", "hi". All texts change immediately, and the choice is saved. Refused, with a message in the log, if there is no
    // such language.
    bool                     Choose(std::string_view language);
    const std::string&       GetChosen() const { return m_Chosen; }
    std::vector<std::string> GetAll() const;

    // In English if the language lacks it; the term itself if it is unknown.
    const std::string& Translate(const std::string& term) const;
    bool               GetHasTerm(const std::string& term) const { return m_Texts.contains(term); }

    // Translates English words from code and scene files; Text does this automatically. Capitals don't matter, and "#" in the
    // table stands for any number. If there is no entry for the whole text, each line is looked up; lines without a translation
    // stay as they are.
    //
    //     "# coins for you": "# सिक्के आपके"
    std::string TranslateWords(std::string_view words) const;

    // The form that TranslateWords looks up: in small letters, with "#" for each number, such as 48,250 or 1.5.
    static std::string Fold(std::string_view words, std::vector<std::string_view>* numbers = nullptr);

    Listeners<> onChanged;

private:
    using Table = std::unordered_map<std::string, std::string>;
    static bool ReadInto(std::string_view language, Table& table);
    bool        Load(std::string_view language);

    std::string m_Chosen;
    Table       m_Texts;
    Table       m_Words;  // for the chosen language, by the folded English words; empty for English
};
