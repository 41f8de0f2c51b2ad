#pragma once

#include "core/defines/Wallet.h"
#include "engine/Listeners.h"
#include "engine/reflection/Reflected.h"

#include <map>

// What the player owns of each currency. Saved with his profile.
class UserWallet
{
    REFLECTED(UserWallet);

public:
    // A currency and its new balance, after every change.
    static inline Listeners<Wallet, int> OnWalletChanged;

    int  Get(Wallet currency) const;  // 0 for a currency never held
    void Set(Wallet currency, int amount);
    void Add(Wallet currency, int amount);
    bool CanPurchase(Wallet currency, int price) const;

    // False, and nothing changes, if the balance doesn't cover it.
    bool Substract(Wallet currency, int amount);

private:
    std::map<Wallet, int> m_Amounts;
};
