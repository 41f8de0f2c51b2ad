#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

// True while the player has reached a level whose rewards he has not been given.
bool CanShowLevelUpPopup();

// Gives the rewards of all those levels, and returns them merged.
std::vector<ItemAttributes> GrantLevelUpRewards();
