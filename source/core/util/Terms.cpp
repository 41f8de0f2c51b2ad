#include "core/util/Terms.h"

#include "engine/ui/Language.h"

std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value)
{
    std::string text = Language::Get().Translate(term);
    for (std::size_t place; (place = text.find(placeholder)) != std::string::npos;)
        text.replace(place, placeholder.size(), std::to_string(value));
    return text;
}

std::string WithName(std::string_view sentence, std::string_view name)
{
    return WithNames(sentence, { Language::Get().TranslateWords(name) });
}

std::string WithNames(std::string_view sentence, const std::vector<std::string>& names)
{
    const std::string words = Language::Get().TranslateWords(sentence);
    std::string       text;
    std::size_t       next = 0;
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        const std::size_t end    = words[i] == '{' ? words.find('}', i) : words.npos;
        const bool        isNext = end == i + 1;
        const std::size_t name   = isNext ? next : end == i + 2 ? static_cast<std::size_t>(words[i + 1] - '0') : names.size();
        if (name >= names.size())
        {
            text += words[i];
            continue;
        }
        next += isNext ? 1 : 0;
        text += names[name];
        i = end;
    }
    return text;
}
