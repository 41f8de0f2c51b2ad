#pragma once

// The currencies of the single player, and what else is counted like money.
enum class Wallet { Coins = 0, Gems = 1, VQTCoins = 2, Tickets = 3, Energy = 4, Trophies = 5, XP = 6, DiscountWheelTokens = 7 };
