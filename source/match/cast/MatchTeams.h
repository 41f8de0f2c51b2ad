#pragma once

#include "data/tables/TeamInfo.h"

#include <optional>

// The teams of a legend's matches have a table of their own.
std::optional<TeamInfo> FindTeam(int team);
std::optional<TeamInfo> FindLegendaryTeam(int team);  // in any mode

// In the match that is played, or else in the one that is chosen: Tests, and scenarios out of them.
bool GetIsInWhites();
