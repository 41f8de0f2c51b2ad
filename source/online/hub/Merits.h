#pragma once

#include <functional>

// Asks the server how many merits the player has lost by reports, and whether he is banned. `onUpdated` is called
// when the team knows it.
void UpdateMerits(std::function<void()> onUpdated);
