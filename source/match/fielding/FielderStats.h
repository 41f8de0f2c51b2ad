#pragma once

#include <string>

// Details of a fielder or the keeper.
struct FielderStats
{
    int         ID = -1;
    std::string name;
    int         jerseyNumber = 0;
    int         rating       = 75;  // of 95
};
