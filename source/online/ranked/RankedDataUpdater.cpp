/*
 * Keeps a list of cards for each side of a match; setting a side replaces its whole list.
 */
#include "online/ranked/RankedDataUpdater.h"

#include "engine/reflection/Reflect.h"

REFLECT(RankedDataUpdater)
{}

const std::vector<RankedPlayerDatum>& RankedDataUpdater::GetRankedPlayers(RankedPlayerType side) const
{
    // Static, so the reference returned for a missing side outlives the call.
    static const std::vector<RankedPlayerDatum> nobody;
    const auto                                  found = m_Players.find(side);
    return found != m_Players.end() ? found->second : nobody;
}

void RankedDataUpdater::SetRankedPlayers(RankedPlayerType side, std::vector<RankedPlayerDatum> players)
{
    m_Players[side] = std::move(players);
}
