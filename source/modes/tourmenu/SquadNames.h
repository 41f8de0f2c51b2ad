#pragma once

#include "data/tables/PlayerDetails.h"

#include <span>
#include <string>

// One name in each line.
std::string ListNames(std::span<const PlayerDetails> players);
