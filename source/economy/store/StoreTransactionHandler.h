#pragma once

#include "core/singletons/Manager.h"

#include <functional>
#include <string>

enum class KitBagItems;
struct StoreBundle;

// The interface of the store for older screens and the online shops: products have numbers, and one callback gets the result of
// each purchase. It uses the shelves and the payment of PurchaseManager.
class StoreTransactionHandler : public Manager<StoreTransactionHandler>
{
    REFLECTED(StoreTransactionHandler);

public:
    enum class ProductID {
        None = -1,

        Bat_1    = 16,  // six bats, seven balls, five pairs of gloves and seven of shoes, sorted by quality
        Ball_1   = 25,
        Gloves_1 = 33,
        Shoes_1  = 42,

        NoAds         = 61,
        NoAdsDiscount = 62,
        Tickets_50    = 65,

        EnergyThreeDays = 146,
        HireLegend      = 148,
        HireHero        = 149,
        HirePlatinum    = 150,
        HireGold        = 151,
        HireSilver      = 152,
        HireBronze      = 153,

        ChallengeKit_1 = 200  // a kit for each tier of challenges
    };
    enum class TransactionResult { None, InitializationSuccess, InitializationFailed, PurchaseSuccess, PurchaseFailed };
    enum class IAPType { Tickets = 0, Coins = 9 };

    struct ProductData
    {
        std::string Price;  // the text on the tile
        std::string Currency;
        bool        IsPurchased = false;
    };

    // Set by the screen that is open, and cleared when it closes.
    std::function<void(TransactionResult result, const std::string& sku)> OnProcessPurchaseCB;

    bool IsInitialized() const;  // the catalogue is loaded

    // Reports the result exactly once, also for a product that isn't sold. Currencies are taken from the wallet, real money by
    // the payment service.
    void BuyProduct(ProductID product);

    const StoreBundle* GetStoreData(ProductID product) const;  // null if it isn't sold
    ProductData        GetProductData(ProductID product) const;
    std::string        GetPrice(ProductID product) const { return GetProductData(product).Price; }
    static int         GetProductType(const std::string& sku);  // 1 bat, 2 ball, 3 gloves, 4 shoes; 0 for all else
    bool               IsAdBundleBought() const;                // permanently or for some days

    // The gear that is preselected in the match settings, one item of each type.
    static void        SetKitbagSelectedItem(KitBagItems item);
    static void        ForgetKitbagSelectedItem(int type);
    static KitBagItems GetKitbagSelectedItem(int type);

    // The store recommends nothing after a purchase.
    ProductID GetAlsoBoughtProductID() const { return ProductID::None; }

private:
    void Report(TransactionResult result, const std::string& sku) const;
};
