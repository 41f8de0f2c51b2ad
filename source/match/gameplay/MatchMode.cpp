#include "match/gameplay/MatchMode.h"

#include <map>

namespace
{
auto& GetModeMakers()
{
    static std::map<Defines::GameMode, std::function<std::unique_ptr<MatchMode>()>> makers;
    return makers;
}
}

bool RegisterMatchMode(Defines::GameMode mode, std::function<std::unique_ptr<MatchMode>()> make)
{
    return GetModeMakers().emplace(mode, std::move(make)).second;
}

std::unique_ptr<MatchMode> MakeMatchMode(Defines::GameMode mode)
{
    const auto maker = GetModeMakers().find(mode);
    return maker == GetModeMakers().end() ? std::make_unique<MatchMode>() : maker->second();
}
