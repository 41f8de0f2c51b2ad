#include "ui/widgets/CurrencyIcons.h"

std::string_view GetCurrencyIcon(Wallet currency)
{
    switch (currency)
    {
    case Wallet::Coins: return "coin";
    case Wallet::Gems: return "gem";
    case Wallet::VQTCoins: return "token";
    case Wallet::Tickets: return "ticket";
    case Wallet::Energy: return "energy";
    case Wallet::Trophies: return "trophy";
    case Wallet::XP: return "star";
    case Wallet::DiscountWheelTokens: return "spin";
    }
    return "coin";
}

std::string_view GetCurrencyName(Wallet currency)
{
    switch (currency)
    {
    case Wallet::Coins: return "coins";
    case Wallet::Gems: return "gems";
    case Wallet::VQTCoins: return "tokens";
    case Wallet::Tickets: return "tickets";
    case Wallet::Energy: return "energy";
    case Wallet::Trophies: return "trophies";
    case Wallet::XP: return "experience";
    case Wallet::DiscountWheelTokens: return "spins";
    }
    return "coins";
}

std::string FormatAmount(int amount)
{
    std::string       text  = std::to_string(amount);
    const std::size_t first = amount < 0 ? 1 : 0;
    for (std::size_t place = text.size(); place > first + 3; place -= 3)
        text.insert(place - 3, ",");
    return text;
}
