#pragma once

#include <functional>

// Asks the server how many merits the player has lost by reports, and whether he is banned. `onBanned` is called if he is.
void UpdateMerits(std::function<void()> onBanned = {});
