/*
 * Builds the list of jerseys in one category, from the team's own and from the store's bundles.
 * Both sources pass through the same filter, which looks up the jersey and skips unknown, foreign
 * and repeated ones.
 */
#include "online/shops/JerseyWardrobe.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"

namespace
{
// Compares IDs as text because the store gives them as strings. Text that is no number simply
// matches nothing.
const JerseyItemData* FindJersey(const std::string& id)
{
    const auto& jerseys = GameDataReader::Instance().jerseyData;
    const auto  found = std::ranges::find(jerseys, id, [](const JerseyItemData& jersey) { return std::to_string(jersey.UID); });
    return found == jerseys.end() ? nullptr : &*found;
}
}

std::vector<JerseyWardrobe::Item> JerseyWardrobe::GetItems(std::string_view category)
{
    std::vector<Item> items;
    // The first entry for a jersey wins. Owned ones must therefore be added before the store's, or
    // they would appear with a bundle.
    const auto        add = [&](const std::string& id, const StoreBundle* bundle) {
        const JerseyItemData* jersey = FindJersey(id);
        if (jersey && jersey->Category == category && std::ranges::count(items, jersey, &Item::jersey) == 0)
            items.push_back({ jersey, bundle });
    };
    if (const RankedUserModel* team = RankedDataUpdater::Instance().GetModel())
        for (const int id : team->i_jer)
            add(std::to_string(id), nullptr);
    if (const StoreDataContainerCategory* shelf = PurchaseManager::Instance().GetCategaryData(StoreBundleType::Jersey))
        for (const StoreBundle& bundle : shelf->itemList)
            for (const StoreProductItem& one : bundle.StoreProductItemGroupList.front().storeProductItemList)
                add(one.item.subType, &bundle);
    return items;
}
