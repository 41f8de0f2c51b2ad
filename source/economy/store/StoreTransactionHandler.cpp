/*
 * Translates the numbers that callers use for products into the text ids of PurchaseManager's
 * bundles, and passes purchases on to it. A number goes through the OlderProducts table first; the
 * id found there serves both the lookup of price and state and the buying. Wallet purchases report
 * before BuyProduct returns, the others from the callback that is handed to PurchaseProduct, so
 * OnProcessPurchaseCB has to be set before buying. The selected gear is independent of this:
 * CachedData keeps it as one number under a key for each type of gear.
 */
#include "economy/store/StoreTransactionHandler.h"

#include "core/defines/KitBagItems.h"
#include "data/saves/CachedData.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/ads/AdPolicy.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(StoreTransactionHandler)
{}

REFLECT_ENUM(StoreTransactionHandler::TransactionResult, None, InitializationSuccess, InitializationFailed, PurchaseSuccess,
             PurchaseFailed)

namespace
{
using ProductID = StoreTransactionHandler::ProductID;

// The old numbers for a bundle: `count` of them, beginning with `first`.
struct OlderProduct
{
    ProductID        first;
    int              count;
    std::string_view productID;
};
// Several numbers can lead to one bundle, and they needn't be neighbours: 33 and 34 are Gloves_2,
// while 35 and 37 are both Gloves_3. Ranges must not overlap, because the search takes the first
// row that fits.
constexpr OlderProduct OlderProducts[] = {
    { ProductID::Bat_1, 2, "Bat_1" },
    { ProductID{ 18 }, 2, "Bat_2" },
    { ProductID{ 20 }, 2, "Bat_3" },
    { ProductID::Ball_1, 2, "Ball_1" },
    { ProductID{ 30 }, 2, "Ball_2" },
    { ProductID{ 27 }, 3, "Ball_3" },
    { ProductID{ 36 }, 1, "Gloves_1" },
    { ProductID::Gloves_1, 2, "Gloves_2" },
    { ProductID{ 35 }, 1, "Gloves_3" },
    { ProductID{ 37 }, 1, "Gloves_3" },
    { ProductID::Shoes_1, 3, "Shoes_1" },
    { ProductID{ 45 }, 2, "Shoes_2" },
    { ProductID{ 47 }, 2, "Shoes_3" },
    { ProductID::NoAds, 1, "no_ads" },
    { ProductID::NoAdsDiscount, 1, "no_ads_3_days" },
    { ProductID::Tickets_50, 1, "tickets_25" },
    { ProductID::EnergyThreeDays, 1, "energy_3day_unlimited" },
    { ProductID::HireLegend, 1, "hire_legend" },
    { ProductID::HireHero, 1, "hire_hero" },
    { ProductID::HirePlatinum, 1, "hire_platinum" },
    { ProductID::HireGold, 1, "hire_gold" },
    { ProductID::HireSilver, 1, "hire_silver" },
    { ProductID::HireBronze, 1, "hire_bronze" },
    { ProductID::ChallengeKit_1, 1, "beginners_kit_challenge" },
    { ProductID{ 201 }, 1, "intermediate_kit_challenge" },
    { ProductID{ 202 }, 1, "advanced_kit_challenge" },
    { ProductID{ 203 }, 1, "expert_kit_challenge" },
    { ProductID{ 204 }, 1, "pro_kit_challenge" },
};

// Measures how far the number lies from the start of each row. For 28, the row that begins with 27
// gives place 1, which is below its count of 3, so the result is Ball_3. A number outside all
// rows, such as None, gives an empty text.
std::string FindCurrentID(ProductID product)
{
    for (const OlderProduct& row : OlderProducts)
        if (const int place = static_cast<int>(product) - static_cast<int>(row.first); place >= 0 && place < row.count)
            return std::string(row.productID);
    return "";
}

constexpr int GearInAType = 100;  // of KitBagItems

std::string GetSelectedGearKey(int type)
{
    return "SelectedGear" + std::to_string(type);
}
}

bool StoreTransactionHandler::IsInitialized() const
{
    // The shelf of coins stands for the whole catalogue here; no other shelf is checked.
    return PurchaseManager::Instance().GetCategaryData(StoreBundleType::Coins) != nullptr;
}

const StoreBundle* StoreTransactionHandler::GetStoreData(ProductID product) const
{
    return PurchaseManager::Instance().GetStoreBundleItem(FindCurrentID(product));
}

StoreTransactionHandler::ProductData StoreTransactionHandler::GetProductData(ProductID product) const
{
    const PurchaseManager& store  = PurchaseManager::Instance();
    const StoreBundle*     bundle = GetStoreData(product);
    if (!bundle)
        return {};
    const bool isMoney = bundle->purchaseCost.type == ItemType::IAP;
    // With real money the payment side supplies the whole price text, so Currency stays empty.
    // Otherwise Price is only the formatted amount, and Currency names what it is paid in.
    return { .Price       = isMoney ? store.inappPurchaseManager.GetLocalizePriceString(bundle->productID)
                                    : FormatAmount(bundle->currentPrice),
             .Currency    = isMoney ? "" : bundle->purchaseCost.subType,
             .IsPurchased = store.GetState(*bundle) == BundleState::Taken };
}

void StoreTransactionHandler::BuyProduct(ProductID product)
{
    PurchaseManager&   store  = PurchaseManager::Instance();
    const StoreBundle* bundle = GetStoreData(product);
    if (bundle && bundle->purchaseCost.type == ItemType::Wallet)
    {
        const bool isBought = !store.BuyWithWallet(*bundle).empty();
        return Report(isBought ? TransactionResult::PurchaseSuccess : TransactionResult::PurchaseFailed, bundle->productID);
    }

    // Also reached when no bundle was found, so `bundle` may be null from here on and the id comes
    // from the table instead. The callback keeps its own copy of it, because it may run after this
    // method has returned.
    const std::string sku = FindCurrentID(product);
    store.PurchaseProduct(sku, WhileAlive(*this, [this, sku](const auto&, const std::string& error) {
                              if (!error.empty())
                                  Machine::Get().ShowToast(error);
                              Report(error.empty() ? TransactionResult::PurchaseSuccess : TransactionResult::PurchaseFailed,
                                     sku);
                          }));
}

// Calls a copy, because the screen may close during the call.
void StoreTransactionHandler::Report(TransactionResult result, const std::string& sku) const
{
    if (const auto callback = OnProcessPurchaseCB)
        callback(result, sku);
}

int StoreTransactionHandler::GetProductType(const std::string& sku)
{
    // Each type owns a block of 100 numbers: an item with the number 205 gives 205 / 100 + 1 = 3.
    // Unknown texts, None and everything from KitBag_1 on give 0.
    const auto item = FromText<KitBagItems>(sku);
    return item && *item != KitBagItems::None && *item < KitBagItems::KitBag_1 ? static_cast<int>(*item) / GearInAType + 1 : 0;
}

bool StoreTransactionHandler::IsAdBundleBought() const
{
    return AdPolicy::GetHasBoughtNoAds(GameManager::Instance()->GetUserProfile());
}

void StoreTransactionHandler::SetKitbagSelectedItem(KitBagItems item)
{
    // Type 0 saves nothing, so None and kit bags leave the earlier choice as it was. The item is
    // saved as its number, so renumbering KitBagItems would change what existing saves mean.
    if (const int type = GetProductType(ToText(item)))
        CachedData::Set(GetSelectedGearKey(type), static_cast<int>(item));
}

void StoreTransactionHandler::ForgetKitbagSelectedItem(int type)
{
    CachedData::DeleteKey(GetSelectedGearKey(type));
}

KitBagItems StoreTransactionHandler::GetKitbagSelectedItem(int type)
{
    return static_cast<KitBagItems>(CachedData::Get<int>(GetSelectedGearKey(type)));
}
