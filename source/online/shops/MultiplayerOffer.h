#pragma once

#include "core/defines/RankedTypes.h"

#include <optional>
#include <string>
#include <vector>

enum class DiscountItemType { Jersey = 0, MP = 1, MC = 2, PlayerPack = 4, Player = 6 };

// An item of the online shops at a reduced price
struct MultiplayerOffer
{
    int              uid             = 0;  // in its own table; for a pack, its RankedCardType
    DiscountItemType itemType        = DiscountItemType::Jersey;
    int              discountPercent = 0;

    // Texts for its tile. FindOffers sets them.
    std::string itemName;
    std::string discountValue;  // the price
    std::string originalPrice;
    std::string productID;
};

// Today's offers: the server's, or those of the game's own table. Items that can't be bought are left out.
std::vector<MultiplayerOffer> FindOffers();

// The store's product for this offer; empty if there is none.
std::string GetDiscountProduct(const MultiplayerOffer& offer);
bool        GetIsOwned(const MultiplayerOffer& offer);
