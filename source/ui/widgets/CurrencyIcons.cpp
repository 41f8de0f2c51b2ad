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
