#pragma once

#include "core/defines/MatchDefines.h"
#include "data/ranked/RankedUserModel.h"

// The four kinds of ranked team, and their matches.
const char*        GetRankedMatchTitle(RankedTeamType team);
Defines::MatchType GetRankedMatchType(RankedTeamType team);

// False, with a message to the player, if the team's eleven can't play.
bool CheckEleven(RankedTeamType team = RankedTeamType::RankedDefaultTeam);
