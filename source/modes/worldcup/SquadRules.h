#pragma once

#include "data/tables/PlayerDetails.h"

#include <string>
#include <vector>

// Who goes to the world cup: fifteen of a team's players, with five who bowl and one who keeps.
inline constexpr int SquadSize = 15;

std::vector<PlayerDetails> GetSquadCandidates(int team);

// Why a squad of these ids can't go. Empty: it can.
std::string VerifySelection(const std::vector<PlayerDetails>& candidates, const std::vector<int>& selected);

std::vector<int> GetRecommendedSquad(const std::vector<PlayerDetails>& candidates);  // the selectors'
int              GetHighestRating(const PlayerDetails& player);
