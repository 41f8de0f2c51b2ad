#pragma once

#include <string>

// The keys of content/Settings/DataKeys.json.
struct DataKeys
{
    std::string tableKey;      // for tables and downloads; only the first 16 bytes count
    std::string balancingKey;  // for the balancing files

    static const DataKeys& Get();
};
