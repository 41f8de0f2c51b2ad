#pragma once

// The currencies of the single player, and what else is counted like money.
enum class Wallet { Coins, Gems, VQTCoins, Tickets, Energy, Trophies, XP, DiscountWheelTokens };
