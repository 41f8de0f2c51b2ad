#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/Wallet.h"

#include <string>
#include <vector>

struct StoreProductItem
{
    int            uid         = 0;
    float          probability = 1;  // the weight in its group
    ItemAttributes item;
};

// A bundle contains one item of each group.
struct StoreProductItemGroup
{
    std::vector<StoreProductItem> storeProductItemList;
};

// A product of the store.
struct StoreBundle
{
    std::string                        productName;
    std::string                        bundleImageName;  // see GoodsPicture
    std::string                        productID;
    ItemAttributes                     purchaseCost;  // a currency, a number of videos, or money in cents
    std::vector<StoreProductItemGroup> StoreProductItemGroupList;
    int                                discountPercentage = 0;
    int                                twinDiscount  = 0;  // percent; above 0 the product "x_discount" costs that much less
    float                              coolDownHours = 0;  // until it can be bought again
    float                              offerHours    = 0;  // how long it is sold, from when the player first saw its shelf
    bool                               isOneTime     = false;

    // Set by SetData
    StoreBundleType bundleCategary = StoreBundleType::Coins;
    Wallet          currencyType   = Wallet::Coins;
    int             currentPrice   = 0;  // after the discount

    void SetData(StoreBundleType category);

    // For products that stand for many items: a copy whose items without a subtype get that id.
    StoreBundle MakeFor(const std::string& subject) const;

    ItemAttributes              GetCurrentCost() const;
    std::vector<ItemAttributes> GetAllItems() const;         // all possible items
    int                         GetSingleItemValue() const;  // the amount of its first item
    bool                        IsSingleItemBundle() const { return GetAllItems().size() == 1; }
    int                         GetCardCount() const;
    bool                        IsSinglePlayerCard() const { return GetCardCount() == 1; }

    // The name of the timer in the player's profile. All free prizes share one.
    std::string CoolDownTimerId() const;
    bool        IsCoolDownTimerPresent() const;
    std::string GetCoolDownTimeString() const;

    std::string OfferTimerId() const;
    std::string GetOfferTimeString() const;  // "ends in 3 h"; empty if there is no time limit
};

// One shelf.
struct StoreDataContainerCategory
{
    StoreBundleType          type = StoreBundleType::Coins;
    std::vector<StoreBundle> itemList;
};

inline constexpr const char* FreePrizeTimerKey  = "Free_Prize";
inline constexpr const char* DailyDealsTimerKey = "Daily_Deals";
