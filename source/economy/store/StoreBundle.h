#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/Wallet.h"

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
    std::string                        bundleImageName;  // see GoodsPicture
    std::string                        productID;
    ItemAttributes                     purchaseCost;  // a currency, a number of videos, or money in cents
    std::vector<StoreProductItemGroup> StoreProductItemGroupList;
    int                                discountPercentage = 0;
    int                                twinDiscount  = 0;  // percent; above 0 the product "x_discount" costs that much less
    float                              coolDownHours = 0;  // until it is sold again
    float                              offerHours    = 0;  // it is sold only so long after the player first saw its shelf
    bool                               isOneTime     = false;

    // Set by SetData
    StoreBundleType bundleCategary = StoreBundleType::Coins;
    Wallet          currencyType   = Wallet::Coins;
    int             currentPrice   = 0;  // after the discount

    void SetData(StoreBundleType category);

    // One of the many things for which it stands: its items without a subtype get that id.
    StoreBundle MakeFor(const std::string& subject) const;

    ItemAttributes              GetCurrentCost() const;
    std::vector<ItemAttributes> GetAllItems() const;         // that it may give
    int                         GetSingleItemValue() const;  // how much its first item gives
    bool                        IsSingleItemBundle() const { return GetAllItems().size() == 1; }
    int                         GetCardCount() const;
    bool                        IsSinglePlayerCard() const { return GetCardCount() == 1; }

    // The timer counts in the player's profile. All free prizes share one.
    std::string CoolDownTimerId() const;
    bool        IsCoolDownTimerPresent() const;
    std::string GetCoolDownTimeString() const;

    std::string OfferTimerId() const;
    std::string GetOfferTimeString() const;  // "ends in 3 h"; empty if it is always sold
};

// One shelf.
struct StoreDataContainerCategory
{
    StoreBundleType          type = StoreBundleType::Coins;
    std::vector<StoreBundle> itemList;
};

inline constexpr const char* FreePrizeTimerKey  = "Free_Prize";
inline constexpr const char* DailyDealsTimerKey = "Daily_Deals";
