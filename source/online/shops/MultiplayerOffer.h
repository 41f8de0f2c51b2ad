#pragma once

#include "core/defines/RankedTypes.h"

#include <optional>
#include <string>
#include <vector>

enum class DiscountItemType { Jersey = 0, MP = 1, MC = 2, PlayerPack = 4, Player = 6 };

// Something of the online shops at a lower price
struct MultiplayerOffer
{
    int              uid             = 0;  // in its own table; of a pack its RankedCardType
    DiscountItemType itemType        = DiscountItemType::Jersey;
    int              discountPercent = 0;

    // What its tile says. FindOffers fills them.
    std::string itemName;
    std::string discountValue;  // the price
    std::string originalPrice;
    std::string productID;
};

// Today's: the server's, or those that ship with the game. What isn't on sale is left out.
std::vector<MultiplayerOffer> FindOffers();

// The store's product for it; empty if there is no such thing.
std::string GetDiscountProduct(const MultiplayerOffer& offer);
bool        GetIsOwned(const MultiplayerOffer& offer);
