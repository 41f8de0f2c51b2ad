#pragma once

#include "core/defines/RankedTypes.h"
#include "core/defines/Wallet.h"
#include "core/singletons/MonoSingleton.h"
#include "economy/store/InAppPurchaseManager.h"
#include "economy/store/StoreBundle.h"
#include "engine/Listeners.h"

#include <map>

// What a bundle may give, for the popup that explains it.
struct StorePopupItems
{
    std::map<Wallet, int>         storeproducts;
    std::map<RankedCardType, int> playerCardWithRarity;
    bool                          isPlayerCard = false;
    int                           rareCards    = 0;  // silver and better
};

// The store: what it sells, and how the player gets it. Its shelves stand in content/Data/Economy/StoreData.json.
class PurchaseManager : public MonoSingleton<PurchaseManager>
{
    REFLECTED(PurchaseManager);

public:
    // Told of every bundle that was paid for with real money.
    static inline Listeners<const StoreBundle&> onPurchased;

    const StoreCategory* GetCategaryData(StoreBundleType type) const;             // none for an empty shelf
    const StoreBundle*   GetStoreBundleItem(const std::string& productID) const;  // none if it isn't sold
    StorePopupItems      GetRewardsList(const StoreBundle& bundle) const;

    // With real money. The player has what he bought before `onEnd` is called; with an error text he has not, and has
    // paid nothing.
    using Completion = std::function<void(const StoreBundle* bundle, const std::string& error)>;
    void PurchaseProduct(const std::string& productID, const Completion& onEnd);

    // False, with a message in the log, for what this store can't give yet.
    bool AddItemToInventory(const ItemAttributes& item);

    InAppPurchaseManager inappPurchaseManager;

protected:
    void OnCreate() override;

private:
    void Grant(const StoreBundle& bundle);

    std::vector<StoreCategory> m_Categories;
};
