#pragma once

#include "core/defines/ItemAttributes.h"

#include <string>
#include <vector>

// What the store saves about the player. It is part of the profile, so it is saved together with the wallet.

struct DailyDealItem
{
    std::string productID;
    bool        isTaken = false;
};

struct StoreBundleSavaDataItem
{
    std::string productID;
    int         watchAdCount = 0;  // videos that were watched for the next purchase
    bool        isBought     = false;
};

// A payment with real money that has begun. If the game is closed meanwhile, the next start asks the device's store for the
// result.
struct StoreOrder
{
    int         number = 0;  // 0: no order
    std::string productID;
    std::string subject;  // see PurchaseManager::PurchaseProduct
};

// Goods for the ranked team, which is saved separately from the profile. By their numbers the team knows which ones it already
// has.
struct RankedGoods
{
    int            number = 0;
    ItemAttributes item;
};

struct DailyRewardProgress
{
    int lastClaimDate = 0;  // in days since year 1, by the player's own clock
    int claimedDays   = 0;  // of the current week
};

// The last result of the discount wheel. Without a product there is no offer.
struct DiscountOffer
{
    std::string productID;
    int         discountPercentage = 0;
};

// A card pack that isn't opened yet.
struct Gacha
{
    int  id          = 0;  // its row of GachasData
    int  tempID      = 0;  // identifies this pack
    bool isUnlocking = false;
};

struct GachasSaveData
{
    std::vector<Gacha> Gachas;
};
