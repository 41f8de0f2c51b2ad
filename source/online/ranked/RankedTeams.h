#pragma once

#include "core/defines/MatchDefines.h"
#include "data/ranked/RankedUserModel.h"

// The four kinds of ranked team, and their matches.
const char*        GetRankedMatchTitle(RankedTeamType team);
Defines::MatchType GetRankedMatchType(RankedTeamType team);

// Ranked matches and those among friends take a contract of each player. Everybody may play the others without any.
bool GetCostsContracts(Defines::MatchType match);

// False, with a message to the player, if the team's eleven can't play such a match.
bool CheckEleven(Defines::MatchType match);
