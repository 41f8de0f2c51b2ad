#include "data/ranked/RankedDataUpdater.h"

#include "engine/reflection/Reflect.h"

REFLECT(RankedDataUpdater)
{}

const std::vector<RankedPlayerDatum>& RankedDataUpdater::GetRankedPlayers(RankedPlayerType side, std::string_view userId) const
{
    static const std::vector<RankedPlayerDatum> nobody;
    const auto                                  found = m_Players.find({ side, std::string(userId) });
    return found != m_Players.end() ? found->second : nobody;
}

void RankedDataUpdater::SetRankedPlayers(RankedPlayerType side, std::vector<RankedPlayerDatum> players, std::string_view userId)
{
    m_Players[{ side, std::string(userId) }] = std::move(players);
}
