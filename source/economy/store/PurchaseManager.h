#pragma once

#include "core/defines/RankedTypes.h"
#include "core/singletons/MonoSingleton.h"
#include "economy/store/Goods.h"
#include "economy/store/InappPurchaseManager.h"
#include "economy/store/StoreBundle.h"
#include "engine/Listeners.h"

#include <map>
#include <optional>

// The possible contents of a bundle, for the popup that explains it.
struct StorePopupItems
{
    std::map<Wallet, int>         storeproducts;
    std::map<RankedCardType, int> playerCardWithRarity;
    bool                          isPlayerCard = false;
    int                           rareCards    = 0;  // silver and better
};

enum class BundleState { OnSale, CoolingDown, NotItsTurn, Taken, Over };

// Handles all payments from the wallet, and all goods that the player gets. Only the ranked team's MP and MC are separate:
// RankedDataUpdater changes them in the team's own document.
//
// Each call first checks everything, then changes the profile and saves it once; a ProfileTransaction combines several calls
// into one save. The shelves are in content/Data/Economy/StoreData.json.
class PurchaseManager : public MonoSingleton<PurchaseManager>
{
    REFLECTED(PurchaseManager);

public:
    using Items = std::vector<ItemAttributes>;

    // Called for every bundle that was paid for with real money.
    static inline Listeners<const StoreBundle&> onPurchased;

    // Called for everything that the player gets, bought or not, once it is in the profile. An increase without this call is an
    // error.
    static inline Listeners<const Items&> onGiven;

    // Payments from the wallet. Several costs are paid together, or not at all.
    bool                          CanPurchase(const ItemAttributes& cost) const { return !FindShortage({ cost }); }
    std::optional<ItemAttributes> FindShortage(const Items& costs) const;  // the first that falls short, with its total
    [[nodiscard]] bool            TryPurchase(const ItemAttributes& cost) { return TryPurchaseAll({ cost }); }
    [[nodiscard]] bool            TryPurchaseAll(const Items& costs);
    [[nodiscard]] bool            TryPurchase(Wallet currency, int amount, bool showsPopup, std::string_view message = {},
                                              std::string_view title = {});
    [[nodiscard]] bool            TryExchange(const ItemAttributes& cost, const Items& goods);
    static void                   ShowShortage(Wallet currency, std::string_view message = {}, std::string_view title = {});

    // Adds rewards to the profile; experience may raise the level. False, with a message in the log and nothing given, if an
    // item is unknown.
    bool AddItemToInventory(const ItemAttributes& item) { return GiveRewards({ item }); }
    bool GiveRewards(const Items& rewards);
    // Also false if this key ("inbox/17", "era/2", "cup/ASIA_CUP") was used before.
    bool GiveOnce(const std::string& key, const Items& rewards);
    bool GetWasGiven(const std::string& key) const;

    // The catalogue (PurchaseManager.Shelves.cpp)
    const StoreDataContainerCategory* GetCategaryData(StoreBundleType type) const;             // null for an empty shelf
    const StoreBundle*                GetStoreBundleItem(const std::string& productID) const;  // null if it isn't sold
    std::vector<const StoreBundle*>   GetShelf(StoreBundleType type);                          // for the deals only today's
    bool                              GetHasOffers(StoreBundleType type) const;
    BundleState                       GetState(const StoreBundle& bundle) const;
    StorePopupItems                   GetRewardsList(const StoreBundle& bundle) const;

    // Buying a bundle. Each function returns the goods; empty if the bundle isn't available, or not fully paid.
    // The store also reports that a purchase began or failed, the kit bag and the online buffs only what was bought.
    Items BuyWithWallet(const StoreBundle& bundle, bool isInStore = true);
    Items WatchAdCountUpdate(const StoreBundle& bundle);  // call it after each video
    int   GetAdWatchCount(const std::string& productID) const;

    // Buys with real money, while the screen is blocked. `onEnd` is called once: without an error the player has the goods,
    // with one he has paid nothing.
    using Completion = std::function<void(const Items& goods, const std::string& error)>;
    // For products that stand for many items of the same price: `subject` is the id of the purchased one.
    void PurchaseProduct(const std::string& productID, const Completion& onEnd, const std::string& subject = {});

    InappPurchaseManager inappPurchaseManager;

protected:
    void OnCreate() override;

private:
    bool  GetCanSell(const StoreBundle& bundle, ItemType payment) const;
    Items GiveItem(const StoreBundle& bundle);
    void  MarkAsSold(const StoreBundle& bundle);
    Items EndOrder(const StoreBundle& bundle, bool isPaid);
    void  ResumeOrder();
    void  StockGear();
    void  StockNoAds();
    void  AddDiscountTwins();
    void  DrawDailyDeals(const StoreDataContainerCategory& deals);

    std::vector<StoreDataContainerCategory> m_Categories;
};
