#include "core/util/Terms.h"

#include "engine/ui/Language.h"

std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value)
{
    std::string text = Language::Get().Translate(term);
    for (std::size_t place; (place = text.find(placeholder)) != std::string::npos;)
        text.replace(place, placeholder.size(), std::to_string(value));
    return text;
}
