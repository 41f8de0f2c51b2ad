#pragma once

#include "engine/Listeners.h"

#include <string>
#include <string_view>

// Short messages for the player, from any folder. CommonUIHandler shows them.
namespace Toasts
{
// The text in capitals, and whether it may be shown during a match.
inline Listeners<const std::string&, bool> onRaised;

void Raise(std::string_view text, bool isInGame = false);
}
