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

    // "en", "hi". Every text with a term follows at once. Refused, with a message in the log, if there is no such table.
    bool                     Choose(std::string_view language);
    const std::string&       GetChosen() const { return m_Chosen; }
    std::vector<std::string> GetAll() const;

    // In English if the language lacks it; the term itself if nobody has it.
    const std::string& Translate(const std::string& term) const;
    bool               GetHasTerm(const std::string& term) const { return m_Texts.contains(term); }

    Listeners<> onChanged;

private:
    using Table = std::unordered_map<std::string, std::string>;
    static bool ReadInto(std::string_view language, Table& table);

    std::string m_Chosen;
    Table       m_Texts;
};
