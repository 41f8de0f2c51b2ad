#pragma once

#include "data/tables/PlayerDetails.h"

#include <span>
#include <string>

// One below the other.
std::string ListNames(std::span<const PlayerDetails> players);
