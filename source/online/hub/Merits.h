#pragma once

#include <functional>

// Asks the server how many merits reports have cost the player, and whether he is banned for it. `onBanned` is called if he is.
void UpdateMerits(std::function<void()> onBanned = {});
