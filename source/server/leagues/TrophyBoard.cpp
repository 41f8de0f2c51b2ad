#include "server/leagues/TrophyBoard.h"

#include <algorithm>

// Equal players keep an order.
bool TrophyBoard::GetIsAhead(const Entry& first, const Entry& second)
{
    return first.trophies != second.trophies ? first.trophies > second.trophies : first.account < second.account;
}

std::int64_t TrophyBoard::Place(const Entry& player)
{
    const bool isComplete = best.size() < MostListed;
    std::erase_if(best, [&](const Entry& other) { return other.account == player.account; });
    if (const auto next = std::ranges::find_if(best, [&](const Entry& other) { return GetIsAhead(player, other); });
        next != best.end() || isComplete)
    {
        const auto place = best.insert(next, player);
        return 1 + std::distance(best.begin(), place);
    }

    std::int64_t ahead = 0;
    for (const auto& [trophies, players] : counts)
        ahead += trophies > player.trophies ? players : 0;
    return 1 + std::max<std::int64_t>(ahead, std::ssize(best));
}
