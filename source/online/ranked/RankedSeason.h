#pragma once

#include "data/ranked/RankedProgression.h"

#include <optional>

// The changes with a new season: the team loses some levels, and gets gifts for its rank.
struct RankedSeasonChange
{
    int                               season = 0;
    const RankedProgressionLevelData* level  = nullptr;  // the level at which the new season begins
    SeasonGifts                       gift;
};

// None if the team is already in the current season. The server names the season; without a server it doesn't change.
std::optional<RankedSeasonChange> GetRankedSeasonChange();
void                              TakeRankedSeasonChange(const RankedSeasonChange& change);

// The number of the current season; 0: no seasons
int GetRankedSeason();
