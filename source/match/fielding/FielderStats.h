#pragma once

#include <string>

// Who a fielder or the keeper is.
struct FielderStats
{
    int         ID = -1;
    std::string name;
    int         jerseyNumber = 0;
    int         rating       = 75;  // of 95
};
