#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

// The players of a leaderboard, by their trophies.
struct TrophyBoard
{
    static constexpr std::size_t MostListed = 100;

    struct Entry
    {
        std::string  account, name;
        std::int64_t trophies = 0;
    };

    std::vector<Entry>                                   best;    // at most MostListed
    std::map<std::int64_t, std::int64_t, std::greater<>> counts;  // of the players who have so many trophies
    std::int64_t                                         readAt = 0;

    static bool GetIsAhead(const Entry& first, const Entry& second);

    // Puts a player where he belongs by now, and returns his rank, from 1.
    std::int64_t Place(const Entry& player);
};
