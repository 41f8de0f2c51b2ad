#pragma once

#include "data/tables/TeamInfo.h"

#include <optional>

// Also finds the teams of a legend's match, which have a table of their own.
std::optional<TeamInfo> FindTeam(int team);
std::optional<TeamInfo> FindLegendaryTeam(int team);  // in any mode

// Whether the current match, or else the chosen one, is played in whites: Tests, and scenarios from Tests.
bool GetIsInWhites();
