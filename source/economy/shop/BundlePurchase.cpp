#include "economy/shop/BundlePurchase.h"

#include "economy/store/PurchaseManager.h"
#include "economy/store/StoreEvents.h"
#include "engine/reflection/Type.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"

#include <fmt/format.h>

namespace
{
using Orvel::UI::PopupBuilder;
using GoodsHandler = std::function<void(const PurchaseManager::Items& goods)>;

void BuyForVideo(const StoreBundle& bundle, const GoodsHandler& onEnd)
{
    VYIronSourceManager::Instance().ShowRewardedVideo(
        GetPlacementName(bundle.bundleCategary),
        [bundle, onEnd](const RewardedVideoPlacement&) { onEnd(PurchaseManager::Instance().WatchAdCountUpdate(bundle)); },
        &VYIronSourceManager::OnAdAvalabilityStatus);
}

void BuyForMoney(const StoreBundle& bundle, const GoodsHandler& onEnd)
{
    PurchaseManager::Instance().PurchaseProduct(bundle.productID, [onEnd](const auto& goods, const std::string& error) {
        if (!error.empty())
            PopupBuilder::ShowPurchaseErrorPopup(error);
        onEnd(goods);
    });
}
}

void StartBundlePurchase(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd)
{
    const auto     buy     = [bundle, onEnd = std::move(onEnd)] { PayForBundle(bundle, onEnd); };
    const ItemType payment = bundle.purchaseCost.type;
    // If the player can't pay, he isn't asked, but told what is missing.
    if (payment == ItemType::Ads || payment == ItemType::IAP ||
        !PurchaseManager::Instance().CanPurchase(bundle.GetCurrentCost()))
        return buy();
    PopupBuilder::Reset()
        .SetTitle(bundle.productName)
        .SetDescription(
            fmt::format("Buy it for {} {}?", FormatAmount(bundle.currentPrice), GetCurrencyName(bundle.currencyType)))
        .SetButton("Buy", buy)
        .SetButton("Cancel")
        .Show();
}

void PayForBundle(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd, GoodsHandler showGoods,
                  void (*tellShortage)(const StoreBundle& bundle))
{
    const GoodsHandler finish = [onEnd = std::move(onEnd), showGoods = std::move(showGoods)](const auto& goods) {
        onEnd(!goods.empty());
        if (!goods.empty())
            showGoods(goods);
    };
    switch (bundle.purchaseCost.type)
    {
    case ItemType::Ads: return BuyForVideo(bundle, finish);
    case ItemType::IAP: return BuyForMoney(bundle, finish);
    default: break;
    }
    const PurchaseManager::Items goods = PurchaseManager::Instance().BuyWithWallet(bundle);
    if (goods.empty())
        ExplainRefusal(bundle, tellShortage);
    finish(goods);
}

void OfferMissingMoney(const StoreBundle& bundle)
{
    PopupBuilder::ShowGenericIAPPopup(bundle.currentPrice, ToText(bundle.currencyType), bundle.currencyType,
                                      GetShelfOf(bundle.currencyType));
}

void ExplainRefusal(const StoreBundle& bundle, void (*tellShortage)(const StoreBundle& bundle))
{
    if (PurchaseManager::Instance().CanPurchase(bundle.GetCurrentCost()))
        PopupBuilder::ShowPurchaseErrorPopup("This offer has just ended. You haven't paid anything.");
    else
        tellShortage(bundle);
}

void ShowReceivedGoods(const std::vector<ItemAttributes>& goods)
{
    PopupBuilder::ShowRewardsPopup("It's yours", goods, "OK", false, true);
}
