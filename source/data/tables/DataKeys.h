#pragma once

#include <string>

// The keys of content/Settings/DataKeys.json.
struct DataKeys
{
    std::string tableKey;      // of tables and downloads; its first 16 bytes count
    std::string balancingKey;  // of the balancing files

    static const DataKeys& Get();
};
