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
    std::string text = Language::Get().TranslateWords(sentence);
    if (const std::size_t gap = text.find("{}"); gap != std::string::npos)
        text.replace(gap, 2, Language::Get().TranslateWords(name));
    return text;
}
