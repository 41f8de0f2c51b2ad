#pragma once

#include <functional>

// Asks which progress to keep, if two devices of one account have different ones. Only one save can be kept as a whole.
void AskWhichProgressCounts(std::function<void()> onCloud, std::function<void()> onDevice, std::function<void()> onNeither);
