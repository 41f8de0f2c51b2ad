#pragma once

#include <string>
#include <vector>

// An exhibit of the gallery, in the order of the showcases: Data/MuseumItems.json.
struct MuseumItem
{
    int         price         = 0;  // VQT coins
    int         requiredLevel = 1;
    std::string title;
    std::string description;
};

using MuseumItemsData = std::vector<MuseumItem>;
