#include "data/tables/ElvaneStarData.h"

#include "engine/reflection/Reflect.h"

REFLECT(ElvaneGameModel)
{
    FIELD(m_GameMode);
    FIELD(m_MatchType);
}

REFLECT(ElvaneStarData)
{
    FIELD(m_StatsData);
    FIELD(m_TeamIDList);
    FIELD(m_GameModelList);
}

bool ElvaneStarData::IsEligibleToAddIntoTeam(Defines::GameMode mode, Defines::MatchType type, int teamId) const
{
    return std::ranges::find(m_TeamIDList, teamId) != m_TeamIDList.end() &&
           std::ranges::any_of(m_GameModelList, [mode, type](const ElvaneGameModel& model) {
               return model.m_GameMode == mode && model.m_MatchType == type;
           });
}
