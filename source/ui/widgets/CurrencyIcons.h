#pragma once

#include "economy/wallet/Wallet.h"

#include <string_view>

// The sign of a currency, in content/UI/Icons.json.
std::string_view GetCurrencyIcon(Wallet currency);
