#pragma once

#include "core/defines/RankedTypes.h"
#include "core/singletons/MonoSingleton.h"
#include "economy/store/Goods.h"
#include "economy/store/InappPurchaseManager.h"
#include "economy/store/StoreBundle.h"
#include "engine/Listeners.h"

#include <map>
#include <optional>

// What a bundle may give, for the popup that explains it.
struct StorePopupItems
{
    std::map<Wallet, int>         storeproducts;
    std::map<RankedCardType, int> playerCardWithRarity;
    bool                          isPlayerCard = false;
    int                           rareCards    = 0;  // silver and better
};

enum class BundleState { OnSale, CoolingDown, NotItsTurn, Taken, Over };

// All that is paid from the wallet, and all goods that the player is given, pass through here. Only the ranked team's MP and MC don't:
// they are in its own document, which RankedDataUpdater changes.
//
// Each call checks everything first, then changes the profile and saves it once; a ProfileTransaction makes several calls one save.
// The shelves stand in content/Data/Economy/StoreData.json.
class PurchaseManager : public MonoSingleton<PurchaseManager>
{
    REFLECTED(PurchaseManager);

public:
    using Items = std::vector<ItemAttributes>;

    // Told of every bundle that was paid for with real money.
    static inline Listeners<const StoreBundle&> onPurchased;

    // Told of all that the player is given, bought or not, once the profile has it. What grows otherwise came from nowhere.
    static inline Listeners<const Items&> onGiven;

    // Paying from the wallet. Several costs are paid all or not at all.
    bool                          CanPurchase(const ItemAttributes& cost) const { return !FindShortage({ cost }); }
    std::optional<ItemAttributes> FindShortage(const Items& costs) const;  // the first currency that falls short, summed up
    [[nodiscard]] bool            TryPurchase(const ItemAttributes& cost) { return TryPurchaseAll({ cost }); }
    [[nodiscard]] bool            TryPurchaseAll(const Items& costs);
    [[nodiscard]] bool            TryPurchase(Wallet currency, int amount, bool showsPopup, std::string_view message = {},
                                              std::string_view title = {});
    [[nodiscard]] bool            TryExchange(const ItemAttributes& cost, const Items& goods);
    static void                   ShowShortage(Wallet currency, std::string_view message = {}, std::string_view title = {});

    // Giving; experience raises the level. False, with a message in the log and nothing given, if an item is unknown.
    bool AddItemToInventory(const ItemAttributes& item) { return GiveRewards({ item }); }
    bool GiveRewards(const Items& rewards);
    // Also false if that key ("inbox/17", "era/2", "cup/ASIA_CUP") was ever used before.
    bool GiveOnce(const std::string& key, const Items& rewards);
    bool GetWasGiven(const std::string& key) const;

    // The catalogue (PurchaseManager.Shelves.cpp)
    const StoreDataContainerCategory* GetCategaryData(StoreBundleType type) const;             // none for an empty shelf
    const StoreBundle*                GetStoreBundleItem(const std::string& productID) const;  // none if it isn't sold
    std::vector<const StoreBundle*>   GetShelf(StoreBundleType type);                          // of the deals only today's
    bool                              GetHasOffers(StoreBundleType type) const;
    BundleState                       GetState(const StoreBundle& bundle) const;
    StorePopupItems                   GetRewardsList(const StoreBundle& bundle) const;

    // Buying a bundle. Each returns the goods: none if it is not on sale, or not paid in full.
    Items BuyWithWallet(const StoreBundle& bundle);
    Items WatchAdCountUpdate(const StoreBundle& bundle);  // one more video was watched for it
    int   GetAdWatchCount(const std::string& productID) const;

    // With real money, behind a blocker. `onEnd` is called once: without an error text the player has the goods, with one he has
    // paid nothing.
    using Completion = std::function<void(const Items& goods, const std::string& error)>;
    // Some products stand for many things at one price: `subject` is the id of the one that is bought.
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
