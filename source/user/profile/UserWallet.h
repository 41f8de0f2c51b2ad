#pragma once

#include "core/defines/Wallet.h"
#include "engine/Listeners.h"
#include "engine/reflection/Reflected.h"

#include <map>

// The player's balance of each currency. Saved with the profile.
class UserWallet
{
    REFLECTED(UserWallet);

public:
    // Called after every change, with the currency and its new balance.
    static inline Listeners<Wallet, int> OnWalletChanged;

    int  Get(Wallet currency) const;  // 0 if the player never had any
    void Set(Wallet currency, int amount);
    void Add(Wallet currency, int amount);
    bool CanPurchase(Wallet currency, int price) const;

    // False, and nothing changes, if the balance is too low.
    bool Substract(Wallet currency, int amount);

private:
    std::map<Wallet, int> m_Amounts;
};
