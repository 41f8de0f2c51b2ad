#pragma once

#include "core/defines/Wallet.h"

#include <string>
#include <string_view>

// The name of a currency's icon in content/UI/Icons.json.
std::string_view GetCurrencyIcon(Wallet currency);

std::string_view GetCurrencyName(Wallet currency);  // "coins"

std::string FormatAmount(int amount);  // "48,250"
