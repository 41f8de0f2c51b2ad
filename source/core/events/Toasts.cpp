/*
 * Converts a text to capitals once and passes it to the listeners of onRaised; an empty text
 * raises nothing.
 */
#include "core/events/Toasts.h"

#include "engine/ui/text/Utf8.h"

void Toasts::Raise(std::string_view text, bool isInGame)
{
    if (!text.empty())
        onRaised.Call(Utf8::ToUpper(text), isInGame);
}
