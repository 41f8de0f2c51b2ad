#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"

#include <string>
#include <vector>

struct StoreProductItem
{
    int            uid         = 0;
    float          probability = 1;  // a weight among the items of its group
    ItemAttributes item;
};

// A bundle gives one item of each of its groups.
struct StoreProductItemGroup
{
    std::vector<StoreProductItem> storeProductItemList;
};

// One thing that the store sells.
struct StoreBundle
{
    std::string                        productName;
    std::string                        bundleImageName;  // the picture "Store/" + name
    std::string                        productID;
    ItemAttributes                     purchaseCost;  // of type IAP: the value is in hundredths of the currency
    std::vector<StoreProductItemGroup> StoreProductItemGroupList;
    StoreBundleType                    bundleCategary = StoreBundleType::Coins;

    int  GetSingleItemValue() const;  // how much its first item gives
    bool IsSinglePlayerCard() const;

    // Both count in the player's profile.
    std::string CoolDownTimerId() const { return productID + "_CoolDown"; }
    std::string OfferTimerId() const { return productID + "_Offer"; }
    bool        IsCoolDownTimerPresent() const;
    std::string GetCoolDownTimeString() const;
};

// One shelf.
struct StoreCategory
{
    StoreBundleType          type = StoreBundleType::Coins;
    std::vector<StoreBundle> itemList;
};
