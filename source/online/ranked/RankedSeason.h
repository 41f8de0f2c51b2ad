#pragma once

#include "data/ranked/RankedProgression.h"

#include <optional>

// What a new season brings: some levels fewer, and gifts for the rank that was reached.
struct RankedSeasonChange
{
    int                               season = 0;
    const RankedProgressionLevelData* level  = nullptr;  // at which it begins
    SeasonGifts                       gift;
};

// None while the team has played in the current one. The server says which that is; without a server seasons don't change.
std::optional<RankedSeasonChange> GetRankedSeasonChange();
void                              TakeRankedSeasonChange(const RankedSeasonChange& change);

// Of the current season; 0: there are none
int GetRankedSeason();
