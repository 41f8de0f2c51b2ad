/*
 * Keeps a maker for each registered pair of game mode and online flag, and falls back to the plain
 * MatchMode for other pairs.
 */
#include "match/gameplay/MatchMode.h"

#include <map>

namespace
{
auto& GetModeMakers()
{
    // Local to the function, so that it exists when modes register during static initialisation,
    // whichever source file comes first.
    static std::map<std::pair<Defines::GameMode, bool>, std::function<std::unique_ptr<MatchMode>()>> makers;
    return makers;
}
}

bool RegisterMatchMode(Defines::GameMode mode, std::function<std::unique_ptr<MatchMode>()> make, bool isOnline)
{
    // The first registration of a pair stays; a second one changes nothing and returns false.
    return GetModeMakers().emplace(std::pair(mode, isOnline), std::move(make)).second;
}

std::unique_ptr<MatchMode> MakeMatchMode(Defines::GameMode mode, bool isOnline)
{
    const auto maker = GetModeMakers().find({ mode, isOnline });
    return maker == GetModeMakers().end() ? std::make_unique<MatchMode>() : maker->second();
}
