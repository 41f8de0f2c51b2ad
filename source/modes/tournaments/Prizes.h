#pragma once

#include "core/defines/ItemAttributes.h"

#include <vector>

struct SingleMatchRewardData;
struct TournamentData;
struct TournamentProgressionData;

// The prize for the champion: less after the first time, and half as much again of the gallery's coins for a tournament that is
// marked as hot.
std::vector<ItemAttributes> GetChampionsPrize(const TournamentData& row, bool hasWonBefore);

// The prize for a finished run: a share for everybody who took part, by the last match and as much of it as the player has
// played (GetPlayedPart), and the champion's prize. A short tour earns only a part of both. Needs the record as it was during the
// run. `row` is null for a league that isn't in the table.
std::vector<ItemAttributes> GetPrizeOfRun(const TournamentProgressionData& record, const TournamentData* row,
                                          const SingleMatchRewardData& table, float playedPart);
