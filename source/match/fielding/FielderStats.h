#pragma once

#include <string>

// Who a fielder or the keeper is.
struct FielderStats
{
    int         ID = -1;
    std::string name;
    int         jerseyNumber = 0;
};
