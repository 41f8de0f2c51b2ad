/*
 * Keeps one amount for each currency in a map. Add and Substract work out the new balance and
 * leave storing it and telling the listeners to Set.
 */
#include "user/profile/UserWallet.h"

#include "engine/reflection/Reflect.h"

#include <limits>

REFLECT_ENUM(Wallet, Coins, Gems, VQTCoins, Tickets, Energy, Trophies, XP, DiscountWheelTokens)

REFLECT(UserWallet)
{
    Field("amounts", &UserWallet::m_Amounts);
}

int UserWallet::Get(Wallet currency) const
{
    const auto found = m_Amounts.find(currency);
    return found != m_Amounts.end() ? found->second : 0;
}

void UserWallet::Set(Wallet currency, int amount)
{
    m_Amounts[currency] = amount;
    OnWalletChanged.Call(currency, amount);
}

void UserWallet::Add(Wallet currency, int amount)
{
    // Limits the sum, which could otherwise overflow to a negative number.
    const std::int64_t sum = std::int64_t{ Get(currency) } + amount;
    // The lower limit is 0: with a balance of 30, adding -50 leaves 0, not -20.
    Set(currency, static_cast<int>(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max())));
}

bool UserWallet::CanPurchase(Wallet currency, int price) const
{
    // A currency without an entry buys nothing, not even at price 0.
    return m_Amounts.contains(currency) && Get(currency) >= price;
}

bool UserWallet::Substract(Wallet currency, int amount)
{
    // A negative amount is refused because subtracting it would raise the balance.
    if (amount < 0 || Get(currency) < amount)
        return false;
    Set(currency, Get(currency) - amount);
    return true;
}
