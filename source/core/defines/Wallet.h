#pragma once

// The single player's currencies, and other counted items.
enum class Wallet { Coins = 0, Gems = 1, VQTCoins = 2, Tickets = 3, Energy = 4, Trophies = 5, XP = 6, DiscountWheelTokens = 7 };
