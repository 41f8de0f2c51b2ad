#pragma once

#include "core/defines/MatchDefines.h"
#include "data/tables/PlayerDetails.h"

#include <vector>

struct ElvaneGameModel
{
    Defines::GameMode  m_GameMode  = Defines::GameMode::QUICK_MATCH;
    Defines::MatchType m_MatchType = Defines::MatchType::NORMAL;
};

// The legend Elvane as a guest player in other teams.
struct ElvaneStarData
{
    PlayerDetails                m_StatsData;
    std::vector<int>             m_TeamIDList;     // teams that he can join
    std::vector<ElvaneGameModel> m_GameModelList;  // matches in which he can

    bool IsEligibleToAddIntoTeam(Defines::GameMode mode, Defines::MatchType type, int teamId) const;
};
