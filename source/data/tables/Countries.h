#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/defines/PlayerDefines.h"
#include "core/singletons/Manager.h"

#include <vector>

// What a country has besides its players.
struct Country
{
    Defines::Nationality nationality{};
    int                  team       = -1;                                 // its national team's Index in TeamsInfo.json
    StadiumTags          homeGround = StadiumTags::KV_Stadium_Merrowind;  // its own, or else the nearest one
};

// The table Data/Countries. A country's number is not that of its team: new countries stand behind the clubs.
class Countries : public Manager<Countries>
{
    REFLECTED(Countries);

public:
    Countries();

    int            GetTeam(Defines::Nationality country) const;  // -1: it has none
    const Country* FindHome(int team) const;                     // null for a club

private:
    std::vector<Country> m_Rows;
};
