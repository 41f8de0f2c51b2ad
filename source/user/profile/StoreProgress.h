#pragma once

#include "core/defines/ItemAttributes.h"

#include <string>
#include <vector>

// What the store remembers about the player. It is all part of his profile, and so saved together with the wallet.

struct DailyDealItem
{
    std::string productID;
    bool        isTaken = false;
};

struct StoreBundleSavaDataItem
{
    std::string productID;
    int         watchAdCount = 0;  // towards the next purchase
    bool        isBought     = false;
};

// A payment with real money that has begun. If the game ends meanwhile, its next start asks the device's store how it went.
struct StoreOrder
{
    int         number = 0;  // 0: none
    std::string productID;
    std::string subject;  // see PurchaseManager::PurchaseProduct
};

// Goods for the ranked team, which is saved apart from the profile. It remembers by the number which ones it has taken.
struct RankedGoods
{
    int            number = 0;
    ItemAttributes item;
};

struct DailyRewardProgress
{
    int lastClaimDate = 0;  // in days since year 1, by the player's own clock
    int claimedDays   = 0;  // of the running week
};

// What the discount wheel drew last. No product: nothing is on offer.
struct DiscountOffer
{
    std::string productID;
    int         discountPercentage = 0;
};

// A card pack that waits to be opened.
struct Gacha
{
    int  id          = 0;  // its row of GachasData
    int  tempID      = 0;  // of this one pack
    bool isUnlocking = false;
};

struct GachasSaveData
{
    std::vector<Gacha> Gachas;
};
