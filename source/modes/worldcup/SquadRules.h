#pragma once

#include "data/tables/PlayerDetails.h"

#include <string>
#include <vector>

// The rules for a world cup squad: fifteen players of the team, with five bowlers and a keeper.
inline constexpr int SquadSize = 15;

std::vector<PlayerDetails> GetSquadCandidates(int team);

// Why a squad of these ids isn't allowed. Empty: it is.
std::string VerifySelection(const std::vector<PlayerDetails>& candidates, const std::vector<int>& selected);

std::vector<int> GetRecommendedSquad(const std::vector<PlayerDetails>& candidates);  // the squad that the selectors propose
int              GetHighestRating(const PlayerDetails& player);
