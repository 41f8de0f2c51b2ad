#include "core/events/Toasts.h"

void Toasts::Raise(std::string_view text, bool isInGame)
{
    if (text.empty())
        return;
    std::string capitals(text);
    std::ranges::transform(capitals, capitals.begin(),
                           [](unsigned char character) { return static_cast<char>(std::toupper(character)); });
    onRaised.Call(capitals, isInGame);
}
