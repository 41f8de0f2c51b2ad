#pragma once

#include "core/defines/TournamentType.h"

#include <vector>

struct TournamentConfig;

// Everything that has a trophy, with name and story: the tournaments of the table, and the auction league.
std::vector<const TournamentConfig*> GetCups();
const TournamentConfig&              GetCup(TournamentType type);
