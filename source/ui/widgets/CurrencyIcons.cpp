#include "ui/widgets/CurrencyIcons.h"

#include <array>

namespace
{
struct CurrencyLook
{
    Wallet           currency;
    std::string_view icon;
    std::string_view name;
};

constexpr std::array Looks{
    CurrencyLook{ Wallet::Coins, "coin", "coins" },
    CurrencyLook{ Wallet::Gems, "gem", "gems" },
    CurrencyLook{ Wallet::VQTCoins, "token", "tokens" },
    CurrencyLook{ Wallet::Tickets, "ticket", "tickets" },
    CurrencyLook{ Wallet::Energy, "energy", "energy" },
    CurrencyLook{ Wallet::Trophies, "trophy", "trophies" },
    CurrencyLook{ Wallet::XP, "star", "XP" },
    CurrencyLook{ Wallet::DiscountWheelTokens, "spin", "spins" },
};

const CurrencyLook& Find(Wallet currency)
{
    const auto found = std::ranges::find(Looks, currency, &CurrencyLook::currency);
    return found != Looks.end() ? *found : Looks.front();
}
}

std::string_view GetCurrencyIcon(Wallet currency)
{
    return Find(currency).icon;
}

std::string_view GetCurrencyName(Wallet currency)
{
    return Find(currency).name;
}

std::string FormatAmount(int amount)
{
    std::string       text  = std::to_string(amount);
    const std::size_t first = amount < 0 ? 1 : 0;
    for (std::size_t place = text.size(); place > first + 3; place -= 3)
        text.insert(place - 3, ",");
    return text;
}
