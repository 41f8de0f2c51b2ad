#pragma once

#include <functional>

// Two devices of one account have gone different ways. The choice takes a save as a whole: nothing of the two is added up.
void AskWhichProgressCounts(std::function<void()> onCloud, std::function<void()> onDevice, std::function<void()> onNeither);
