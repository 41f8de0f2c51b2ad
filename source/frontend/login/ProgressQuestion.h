#pragma once

#include <functional>

// Asks which progress to keep, if the player's own is different from what was played on this device. Only one save can be kept as
// a whole.
void AskWhichProgressCounts(std::function<void()> onOwn, std::function<void()> onDevice, std::function<void()> onNeither,
                            bool isGuest = false);
