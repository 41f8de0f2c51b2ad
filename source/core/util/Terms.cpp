/*
 * Translates a text first and fills in numbers or names afterwards, so the language tables need
 * only the sentence with its placeholders.
 */
#include "core/util/Terms.h"

#include "engine/ui/Language.h"

std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value)
{
    std::string text = Language::Get().Translate(term);
    // Replaces every occurrence. The search restarts at the beginning, so the placeholder must not
    // be empty or occur in the number itself, or the loop would not end.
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
    for (std::size_t at = 0; at < words.size(); ++at)
    {
        const std::string_view rest       = std::string_view(words).substr(at);
        const bool             isNext     = rest.starts_with("{}");
        const bool             isNumbered = rest.size() > 2 && rest[0] == '{' && rest[2] == '}';
        // With two names, "{7}" gives 7, and a character below '0' wraps to a huge number; both
        // are too large, so the brace stays as ordinary text.
        const std::size_t      name       = isNext ? next : isNumbered ? static_cast<std::size_t>(rest[1] - '0') : names.size();
        if (name >= names.size())
        {
            text += rest.front();
            continue;
        }
        text += names[name];
        next += isNext ? 1 : 0;
        // The loop adds one more, which skips two characters for "{}" and three for "{1}".
        at += isNext ? 1 : 2;
    }
    return text;
}
