#pragma once

#include <functional>

struct ProgressSummary;

// Asks which progress to keep, if the player's own is different from what was played on this device. Only one save can be kept as
// a whole. `own` is null if it can't be read.
void AskWhichProgressCounts(const ProgressSummary* own, std::function<void()> onOwn, std::function<void()> onDevice,
                            std::function<void()> onNeither, bool isGuest = false);
