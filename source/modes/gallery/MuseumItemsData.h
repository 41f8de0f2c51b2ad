#pragma once

#include <string>
#include <vector>

// What stands in the gallery, in the order of its showcases: Data/MuseumItems.json.
struct MuseumItem
{
    int         price         = 0;  // VQT coins
    int         requiredLevel = 1;
    std::string title;
    std::string description;
};

using MuseumItemsData = std::vector<MuseumItem>;
