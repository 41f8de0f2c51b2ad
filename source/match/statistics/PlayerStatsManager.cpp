/*
 * Loads the career tables for the two sides of a match and finds players in them by UID. In both
 * member arrays index 0 is the user's side and index 1 the opponent's. CreateInstance has to run
 * first, or every lookup ends in an empty career.
 */
#include "match/statistics/PlayerStatsManager.h"

#include "data/tables/EncryptedTable.h"
#include "engine/reflection/Reflect.h"

REFLECT(PlayerStatsManager)
{}
REFLECT_ENUM(PlayerStatsManager::MatchType, Test, ODI, T20I, T20)

namespace
{
// Indexed by the value of MatchType, so the order must stay that of the enum.
constexpr std::array<std::string_view, 4> Tables{ "Data/TestMatch", "Data/ODIMatch", "Data/T20IMatch", "Data/T20Match" };
}

void PlayerStatsManager::CreateInstance(MatchType userMatchType, MatchType opponentMatchType)
{
    m_MatchTypes = { userMatchType, opponentMatchType };
    for (std::size_t side = 0; side < m_MatchTypes.size(); ++side)
    {
        // If a table is missing, that is logged, and players have no career figures.
        m_Careers[side].clear();
        [[maybe_unused]] const bool isThere = LoadTable(Tables[static_cast<std::size_t>(m_MatchTypes[side])], m_Careers[side]);
    }
}

PlayerStatData PlayerStatsManager::GetPlayerStat(int id, bool isUser) const
{
    const std::vector<PlayerStatData>& careers = m_Careers[isUser ? 0 : 1];
    const auto                         career  = std::ranges::find(careers, id, &PlayerStatData::UID);
    // An unknown id still comes back in the record.
    return career != careers.end() ? *career : PlayerStatData{ .UID = id };
}
