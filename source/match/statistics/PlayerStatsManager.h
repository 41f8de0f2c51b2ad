#pragma once

#include "core/singletons/Manager.h"
#include "match/statistics/PlayerStatData.h"

#include <array>
#include <vector>

// What the players of this match have done in their careers, for introductions and scorecards.
class PlayerStatsManager : public Manager<PlayerStatsManager>
{
    REFLECTED(PlayerStatsManager);

public:
    enum class MatchType { Test = 0, ODI = 1, T20I = 2, T20 = 3 };

    // Once for each match. The two sides may be known for different formats: a club and a country.
    void CreateInstance(MatchType userMatchType, MatchType opponentMatchType);

    // Who has no career yet gets an empty one.
    PlayerStatData GetPlayerStat(int id, bool isUser) const;
    MatchType      GetMatchType(bool isUser) const { return m_MatchTypes[isUser ? 0 : 1]; }

private:
    std::array<MatchType, 2>                   m_MatchTypes{};
    std::array<std::vector<PlayerStatData>, 2> m_Careers;
};
