#pragma once

#include "modes/tournaments/TournamentPrefs.h"

#include <string_view>
#include <vector>

namespace TournamentFactory
{
// Reads a whole calendar from Data/Tournaments/Fixtures, including later stages. Empty, with a message in the log, if it can't
// be read.
std::vector<Match> ReadFixtures(std::string_view name);
}
