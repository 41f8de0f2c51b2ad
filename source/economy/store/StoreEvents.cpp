/*
 * Turns the steps of a store purchase into analytics events. PurchaseManager calls in with the
 * bundle and the goods that were really given; empty goods mean that nothing was handed out yet.
 * Wallet purchases, rewarded videos and real-money payments have their own events, with fields
 * identified by position, so their order must stay as it is. A completed real-money payment is
 * also sent as a numbered sale through ReportSale, whose counter is kept in the Preferences.
 */
#include "economy/store/StoreEvents.h"

#include "core/defines/AdPlacement.h"
#include "core/logging/LoggerUtil.h"
#include "economy/store/Goods.h"
#include "economy/store/StoreBundle.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Type.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/collector/EventPixel.h"

#include <fmt/format.h>

namespace
{
// A shelf that isn't listed here gets an empty placement name from GetPlacementName.
constexpr std::pair<StoreBundleType, AdPlacement> ShelfPlacements[] = {
    { StoreBundleType::Coins, AdPlacement::Store_Coins },
    { StoreBundleType::Gems, AdPlacement::Store_Gems },
    { StoreBundleType::Energy, AdPlacement::Store_Energy },
    { StoreBundleType::Tickets, AdPlacement::Store_Ticket },
    { StoreBundleType::Free_Prizes, AdPlacement::Store_FreePrize },
    { StoreBundleType::Packs, AdPlacement::Store_BasicPack },
    { StoreBundleType::Daily_Deals, AdPlacement::Store_DailyDeal },
    { StoreBundleType::Powerups, AdPlacement::MP_Buff },
    { StoreBundleType::Jersey, AdPlacement::MP_Jersey },
};

constexpr const char* PaymentPlatform = "GPGS";
constexpr float       CentsPerDollar  = 100;
constexpr auto        FullTail        = AnalyticsEvent::Tail::Full;

// Sales are numbered from 1. The raised counter is stored before the sale is sent, so the next
// sale gets a new number whatever becomes of this one.
void ReportSale(const StoreBundle& bundle)
{
    constexpr const char*       NextSaleKey = "ZeduZodir_transaction_num";
    const int                   number      = Preferences::Get().GetInt(NextSaleKey, 1);
    ZeduZodir::MonetizationData sale;
    sale.eventId         = "COINS:" + bundle.productID;
    sale.amount          = bundle.currentPrice;
    sale.transaction_num = std::to_string(number);
    Preferences::Get().SetInt(NextSaleKey, number + 1);
    LoggerUtil::Log("JSON Data: " + WriteJson(sale));
    ZeduZodir::Send(sale);
}

void SendWalletEvent(std::string_view name, const StoreBundle& bundle, const std::string& amount,
                     const AnalyticsEvent::Record& rewards)
{
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    events.Send(
        name,
        { ToText(bundle.bundleCategary), ToText(bundle.currencyType), bundle.productID, events.GetCurrentScreen(), amount },
        FullTail, rewards);
}
}

std::string GetPlacementName(StoreBundleType type)
{
    for (const auto& [shelf, placement] : ShelfPlacements)
        if (shelf == type)
            return ToText(placement);
    return {};
}

void StoreEvents::VirtuaCurrencyPurchaseInit(const StoreBundle& bundle)
{
    SendWalletEvent("virtual_currency_purchase_init", bundle, "", {});
}

void StoreEvents::VirtuaCurrencyPurchaseSuccess(const StoreBundle& bundle, Goods goods)
{
    const AnalyticsEvent& events = AnalyticsEvent::Instance();
    // The amount is filled in only if the bundle has exactly one possible item; otherwise a single
    // number would not describe it.
    const std::string     amount = bundle.IsSingleItemBundle() ? std::to_string(bundle.GetSingleItemValue()) : "";
    // Sends the same event twice: first with the goods as source, then with the discounted cost as
    // sink.
    for (const AnalyticsEvent::Record& rewards :
         { events.GetRewardSlots("source|", goods), events.GetRewardSlots("sink|", { bundle.GetCurrentCost() }) })
        SendWalletEvent("virtual_currency_purchase_success", bundle, amount, rewards);
}

void StoreEvents::VirtuaCurrencyPurchaseFail(const StoreBundle& bundle)
{
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    events.Send("virtual_currency_purchase_fail",
                { ToText(bundle.bundleCategary), bundle.productID, PaymentPlatform, events.GetCurrentScreen(),
                  "PurchasingUnavailable" },
                FullTail);
}

// Runs after each counted video. For the second of three it sends rv_watched with "2|3" and no
// rewards. When the goods are given, rv_watched carries them too, and free prizes and daily deals
// send store_reward before it.
void StoreEvents::StoreRewardAdAnalytics(const StoreBundle& bundle, int watched, Goods goods)
{
    AnalyticsEvent&              events  = AnalyticsEvent::Instance();
    const StoreBundleType        shelf   = bundle.bundleCategary;
    const AnalyticsEvent::Record rewards = goods.empty() ? AnalyticsEvent::Record() : events.GetRewardSlots("source|", goods);
    if (!goods.empty() && (shelf == StoreBundleType::Free_Prizes || shelf == StoreBundleType::Daily_Deals))
        events.Send("store_reward", { "true", "source", "watch_ad", ToText(shelf) }, FullTail, rewards);
    events.Send(
        "rv_watched",
        { GetPlacementName(shelf), fmt::format("{}|{}", watched, bundle.currentPrice), AnalyticsEvent::GetMatchCount() },
        FullTail, rewards);
}

void StoreEvents::IAPPurchaseEnded(const StoreBundle& bundle, Goods goods, const std::string& error)
{
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    // All elements must be std::string, or the type of the list can't be deduced; hence the
    // explicit conversions. The price is in cents, so 499 becomes "4.99".
    const auto      own    = { std::string(), ToText(bundle.purchaseCost.type), bundle.productID,
                               fmt::format("{:.2f}", static_cast<float>(bundle.currentPrice) / CentsPerDollar),
                               std::string(PaymentPlatform) };

    // The match settings, which sell the grounds, only report what was bought.
    const std::vector<ItemAttributes> items    = bundle.GetAllItems();
    // Judged by the bundle and not by the goods, which are empty after a failed payment.
    const bool                        isGround = !items.empty() && items.front().type == ItemType::Ground;
    AnalyticsEvent::Record            currency;
    // The list has five fields, so this is key 6, the first one after them.
    currency[own.size() + 1] = "USD";
    // The payment has already ended here; this event is sent just before the one that tells the
    // outcome.
    if (!isGround)
        events.Send("iap_purchase_init", own, FullTail, currency);
    if (error.empty())
    {
        for (const ItemAttributes& item : goods)
            if (item.type == ItemType::Wallet && GetCurrencyOf(item) == Wallet::DiscountWheelTokens)
                events.SuperDiscountBuyToken(item.value);
        ReportSale(bundle);
        AnalyticsEvent::Record rest = events.GetRewardSlots("source|", goods);
        // Set after the reward slots are made, so the currency holds key 6 whatever they contain.
        rest[own.size() + 1]        = "USD";
        return events.Send("iap_purchase_complete", own, FullTail, rest);
    }

    if (isGround)
        return;
    AnalyticsEvent::Record failure;
    // A failure has no currency: key 6 holds the screen and key 7 the error text.
    failure[own.size() + 1] = events.GetCurrentScreen();
    failure[own.size() + 2] = error;
    events.Send("iap_purchase_fail", own, FullTail, failure);
}
