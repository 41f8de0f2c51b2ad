#pragma once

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
