#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/KitBagItems.h"
#include "core/defines/Wallet.h"

#include <string>
#include <vector>

class GameManager;

ItemAttributes  MakeCurrency(Wallet currency, int amount);
Wallet          GetCurrencyOf(const ItemAttributes& cost);
StoreBundleType GetShelfOf(Wallet currency);  // where the store sells it

// Adds up the amounts of each currency. Other items come first and don't change.
std::vector<ItemAttributes> MergeRewards(const std::vector<ItemAttributes>& rewards);

std::string GetItemName(const ItemAttributes& item);  // "coins", "Silver cards", "Willow"

// Adds an item to the profile. Only PurchaseManager may call it, because it checks first and saves afterwards.
bool GetCanDeliver(const ItemAttributes& item);
void Deliver(GameManager& game, const ItemAttributes& item);
