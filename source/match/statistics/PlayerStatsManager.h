#pragma once

#include "core/singletons/Manager.h"
#include "match/statistics/PlayerStatData.h"

#include <array>
#include <vector>

// The careers of this match's players, for introductions and scorecards.
// Matches don't change them, so they come from the tables each time and aren't saved.
class PlayerStatsManager : public Manager<PlayerStatsManager>
{
    REFLECTED(PlayerStatsManager);

public:
    enum class MatchType { Test = 0, ODI = 1, T20I = 2, T20 = 3 };

    // Call it once for each match. The formats of the two sides may differ: one can be a club, the other a country.
    void CreateInstance(MatchType userMatchType, MatchType opponentMatchType);

    // Empty for a player without a career.
    PlayerStatData GetPlayerStat(int id, bool isUser) const;
    MatchType      GetMatchType(bool isUser) const { return m_MatchTypes[isUser ? 0 : 1]; }

private:
    std::array<MatchType, 2>                   m_MatchTypes{};
    std::array<std::vector<PlayerStatData>, 2> m_Careers;
};
