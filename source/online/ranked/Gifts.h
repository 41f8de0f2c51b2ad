#pragma once

#include "engine/Random.h"

#include <algorithm>
#include <vector>

// Jerseys, logos and bat stickers that the team is given. `items` is their table, `owned` has the ids that the team owns.

// Draws one of the set. -1 if the team owns all.
template <class Item>
int PickGift(const std::vector<Item>& items, int set, const std::vector<int>& owned)
{
    std::vector<int> left;
    for (const Item& item : items)
        if (item.Set == set && std::ranges::count(owned, item.UID) == 0)
            left.push_back(item.UID);
    return left.empty() ? -1 : left[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(left.size())))];
}

// This item, or another one of its set if the team owns it, perhaps from an earlier season.
template <class Item>
int PickGiftLike(const std::vector<Item>& items, int id, const std::vector<int>& owned)
{
    const auto found = std::ranges::find(items, id, &Item::UID);
    return found != items.end() && std::ranges::count(owned, id) > 0 ? PickGift(items, found->Set, owned) : id;
}
