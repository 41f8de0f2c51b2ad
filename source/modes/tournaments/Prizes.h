#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

struct SingleMatchRewardData;
struct TournamentData;
struct TournamentProgressionData;

// What the champion is promised: less if he has won it before, and half as much again of the gallery's coins for a tournament that is
// hot.
std::vector<ItemAttributes> GetChampionsPrize(const TournamentData& row, bool hasWonBefore);

// Of a run that has just ended: a share for everybody who took part, by the last match, and the champion's prize. A short tour earns only a
// part of them. Needs the record as it was during the run. `row` is null for a league without one.
std::vector<ItemAttributes> GetPrizeOfRun(const TournamentProgressionData& record, const TournamentData* row,
                                          const SingleMatchRewardData& table);
