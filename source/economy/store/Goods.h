#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"

#include <string>
#include <vector>

class GameManager;

ItemAttributes MakeCurrency(Wallet currency, int amount);
Wallet         GetCurrencyOf(const ItemAttributes& cost);

// Other items first and unchanged, then one sum for each currency.
std::vector<ItemAttributes> MergeRewards(const std::vector<ItemAttributes>& rewards);

std::string GetItemName(const ItemAttributes& item);  // "coins", "Silver cards", "Willow"

// How each kind of item reaches the profile. Only PurchaseManager delivers: it checks first, and saves afterwards.
bool GetCanDeliver(const ItemAttributes& item);
void Deliver(GameManager& game, const ItemAttributes& item);
