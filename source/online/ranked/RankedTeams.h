#pragma once

#include "core/defines/MatchDefines.h"
#include "data/ranked/RankedUserModel.h"

// The four kinds of team, and the matches that each of them plays.
const char*        GetRankedMatchTitle(RankedTeamType team);
Defines::MatchType GetRankedMatchType(RankedTeamType team);

// Tells the player what keeps the team's eleven from a match, if anything does.
bool CheckEleven(RankedTeamType team = RankedTeamType::RankedDefaultTeam);
