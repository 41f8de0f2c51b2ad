#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

// Whether the player has reached a level whose rewards weren't given yet.
bool CanShowLevelUpPopup();

// Gives the rewards of all such levels, and returns them merged.
std::vector<ItemAttributes> GrantLevelUpRewards();
