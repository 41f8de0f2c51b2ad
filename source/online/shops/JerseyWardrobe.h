#pragma once

#include "economy/store/StoreBundle.h"

#include <string>
#include <string_view>
#include <vector>

struct JerseyItemData;

// Jerseys of the ranked team by their categories: those that it owns, and those on the main store's shelf.
namespace JerseyWardrobe
{
inline constexpr std::string_view Categories[]{ "League", "Common", "Premium" };

struct Item
{
    const JerseyItemData* jersey = nullptr;  // of the table, which stays
    const StoreBundle*    bundle = nullptr;  // that sells it; none: it is owned
};

// Owned ones first; each jersey once.
std::vector<Item> GetItems(std::string_view category);
}
