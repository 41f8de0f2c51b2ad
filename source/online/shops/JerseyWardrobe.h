#pragma once

#include "economy/store/StoreBundle.h"

#include <string>
#include <string_view>
#include <vector>

struct JerseyItemData;

// Jerseys for the ranked team, by category: those that it owns, and those that the main store sells.
namespace JerseyWardrobe
{
inline constexpr std::string_view Categories[]{ "League", "Common", "Premium" };

struct Item
{
    const JerseyItemData* jersey = nullptr;  // points into the table
    const StoreBundle*    bundle = nullptr;  // the store's bundle that contains it; null if the team owns it
};

// Owned jerseys first, and each only once.
std::vector<Item> GetItems(std::string_view category);
}
