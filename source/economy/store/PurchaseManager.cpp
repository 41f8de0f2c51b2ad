/*
 * Moves currency and goods between the store and the player's profile. Buying by wallet, by
 * watched videos and by real money each starts at GetCanSell and ends in GiveItem, which draws the
 * contents, delivers them and records the sale. Checks run before changes, because nothing here
 * undoes a half-made purchase. Nested ProfileTransaction objects join the steps into one save. A
 * real-money purchase needs two: the open order is saved before paying, then closed together with
 * its goods, if need be by ResumeOrder.
 */
#include "economy/store/PurchaseManager.h"

#include "core/util/RandomPicker.h"
#include "core/util/Terms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/StoreEvents.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/text/Utf8.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

REFLECT(PurchaseManager)
{}

namespace
{
// An empty list passes. The result includes the null test on GameManager, so a caller that gets
// true may dereference the instance without a check of its own.
bool CheckCanDeliver(const PurchaseManager::Items& items)
{
    const auto unknown = std::ranges::find_if_not(items, &GetCanDeliver);
    if (unknown != items.end())
        Log::Error(fmt::format("Not given to the player: {} of {} {}. The store doesn't know where it belongs.", unknown->value,
                               ToText(unknown->type), unknown->subType));
    return unknown == items.end() && GameManager::Instance();
}

// Adds a record if the product has none yet, so a mere query should not use it. Don't keep the
// reference while other records are added.
StoreBundleSavaDataItem& GetBundleRecord(const std::string& productID)
{
    auto&      records = GameManager::Instance()->GetUserProfile().storeBundleSavaDataItems;
    const auto found   = std::ranges::find(records, productID, &StoreBundleSavaDataItem::productID);
    return found != records.end() ? *found : records.emplace_back(StoreBundleSavaDataItem{ .productID = productID });
}

// The pieces of a purchased kit are selected for the next match.
void ChooseGear(const PurchaseManager::Items& goods)
{
    std::vector<KitBagItems> pieces;
    for (const ItemAttributes& item : goods)
        if (const auto gear = FromText<KitBagItems>(item.subType); gear && item.type == ItemType::SinglePlayerBuff)
        {
            const KitBagItemData* bag = GameDataReader::Instance().GetKitBagItem(*gear);
            if (bag && !bag->itemList.empty())
                pieces.insert(pieces.end(), bag->itemList.begin(), bag->itemList.end());
            else
                pieces.push_back(*gear);
        }
    // A bag of three pieces gives a size of 3 and all are selected. A single item without a bag,
    // or with an empty one, gives 1 and stays unselected.
    if (pieces.size() > 1)
        std::ranges::for_each(pieces, &StoreTransactionHandler::SetKitbagSelectedItem);
}
}

std::optional<ItemAttributes> PurchaseManager::FindShortage(const Items& costs) const
{
    GameManager* game = GameManager::Instance();
    // Costs are merged first, so 60 and 50 of one currency against a balance of 100 fall short as
    // 110, though each would pass alone. Without a GameManager the first cost counts as a
    // shortage.
    for (const ItemAttributes& cost : MergeRewards(costs))
        if (!game || cost.type != ItemType::Wallet || !GetCanDeliver(cost) ||
            game->GetUserWallet().Get(GetCurrencyOf(cost)) < cost.value)
            return cost;
    return std::nullopt;
}

bool PurchaseManager::TryPurchaseAll(const Items& costs)
{
    if (FindShortage(costs))
        return false;
    const ProfileTransaction transaction;
    for (const ItemAttributes& cost : costs)
        GameManager::Instance()->GetUserWallet().Substract(GetCurrencyOf(cost), cost.value);
    return true;
}

bool PurchaseManager::TryPurchase(Wallet currency, int amount, bool showsPopup, std::string_view message,
                                  std::string_view title)
{
    if (TryPurchase(MakeCurrency(currency, amount)))
        return true;
    if (showsPopup)
        ShowShortage(currency, message, title);
    return false;
}

void PurchaseManager::ShowShortage(Wallet currency, std::string_view message, std::string_view title)
{
    const std::string name = Utf8::ToUpper(ToText(currency));
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(WithName("INSUFFICIENT {}", title.empty() ? name : Utf8::ToUpper(title)))
        .SetDescription(message.empty() ? WithName("YOU DON'T HAVE SUFFICIENT {} TO PURCHASE THIS ITEM", name)
                                        : std::string(message))
        .SetButton("OK")
        .SetStoreButton(GetShelfOf(currency))
        .Show();
}

bool PurchaseManager::TryExchange(const ItemAttributes& cost, const Items& goods)
{
    const ProfileTransaction transaction;
    // The order matters: goods are checked first, so an unknown item costs the player nothing, and
    // they are given only after the payment.
    return CheckCanDeliver(goods) && TryPurchase(cost) && GiveRewards(goods);
}

bool PurchaseManager::GiveRewards(const Items& rewards)
{
    if (!CheckCanDeliver(rewards))
        return false;
    const ProfileTransaction transaction;
    for (const ItemAttributes& reward : rewards)
        Deliver(*GameManager::Instance(), reward);
    onGiven.Call(rewards);
    return true;
}

bool PurchaseManager::GiveOnce(const std::string& key, const Items& rewards)
{
    // Delivery is checked before the key is stored, so a refused reward doesn't use up its key.
    if (GetWasGiven(key) || !CheckCanDeliver(rewards))
        return false;
    const ProfileTransaction transaction;
    // Stored before GiveRewards calls the listeners, so a listener that tries the same key again
    // is refused.
    GameManager::Instance()->GetUserProfile().grantedKeys.push_back(key);
    return GiveRewards(rewards);
}

bool PurchaseManager::GetWasGiven(const std::string& key) const
{
    GameManager* game = GameManager::Instance();
    return game && std::ranges::count(game->GetUserProfile().grantedKeys, key) > 0;
}

bool PurchaseManager::GetCanSell(const StoreBundle& bundle, ItemType payment) const
{
    // All possible items are checked, not just those that will be drawn, because the draw comes
    // after the payment and may hit any of them.
    return bundle.purchaseCost.type == payment && CheckCanDeliver(bundle.GetAllItems()) &&
           GetState(bundle) == BundleState::OnSale;
}

PurchaseManager::Items PurchaseManager::BuyWithWallet(const StoreBundle& bundle, bool isInStore)
{
    if (!GetCanSell(bundle, ItemType::Wallet))
        return {};
    if (isInStore)
        StoreEvents::VirtuaCurrencyPurchaseInit(bundle);
    const ProfileTransaction transaction;
    if (!TryPurchase(bundle.GetCurrentCost()))
    {
        if (isInStore)
            StoreEvents::VirtuaCurrencyPurchaseFail(bundle);
        return {};
    }
    const Items goods = GiveItem(bundle);
    StoreEvents::VirtuaCurrencyPurchaseSuccess(bundle, goods);
    return goods;
}

// The bundle's price is a number of videos. With a price of 3, the first two calls only raise the
// count and return nothing; the third returns the goods.
PurchaseManager::Items PurchaseManager::WatchAdCountUpdate(const StoreBundle& bundle)
{
    if (!GetCanSell(bundle, ItemType::Ads))
        return {};
    const ProfileTransaction transaction;
    // The number is copied, because GiveItem replaces the record through MarkAsSold and the event
    // still needs the count.
    const int                watched = ++GetBundleRecord(bundle.productID).watchAdCount;
    const Items              goods   = watched >= bundle.currentPrice ? GiveItem(bundle) : Items();
    StoreEvents::StoreRewardAdAnalytics(bundle, watched, goods);
    return goods;
}

int PurchaseManager::GetAdWatchCount(const std::string& productID) const
{
    const auto& records = GameManager::Instance()->GetUserProfile().storeBundleSavaDataItems;
    const auto  found   = std::ranges::find(records, productID, &StoreBundleSavaDataItem::productID);
    return found != records.end() ? found->watchAdCount : 0;
}

void PurchaseManager::PurchaseProduct(const std::string& productID, const Completion& onEnd, const std::string& subject)
{
    using Orvel::UI::FullScreenRaycastBlocker;
    constexpr float BlockerAlpha = 0.5f;

    const StoreBundle* product = GetStoreBundleItem(productID);
    const StoreBundle  bundle  = product ? product->MakeFor(subject) : StoreBundle();
    if (!product || !GetCanSell(bundle, ItemType::IAP))
        return onEnd({}, "THE PURCHASE COULD NOT BE PROCESSED. PLEASE TRY AGAIN LATER.");
    // Tested before the order is written: the profile holds one open order, and a second would
    // overwrite the one being paid.
    if (inappPurchaseManager.GetIsPaying())
        return onEnd({}, "PLEASE WAIT, CURRENT TRANSACTION IS IN PROCESS.");

    // Numbers start at 1, because ResumeOrder takes 0 to mean that no order is open.
    const StoreOrder order{ Random::Other().Int(1, std::numeric_limits<int>::max()), productID, subject };
    GameManager::Instance()->GetUserProfile().openOrder = order;
    // Saved before Pay, so the order can be found again if the game stops during the payment.
    GameManager::Instance()->SaveUserProfileData();
    ResuableUIContainer::Show<FullScreenRaycastBlocker>()->UpdateView("PLEASE WAIT...", BlockerAlpha);
    inappPurchaseManager.Pay(bundle, order.number, [this, bundle, onEnd](const std::string& error) {
        ResuableUIContainer::Hide<FullScreenRaycastBlocker>();
        const Items goods = EndOrder(bundle, error.empty());
        StoreEvents::IAPPurchaseEnded(bundle, goods, error);
        if (error.empty())
            onPurchased.Call(bundle);
        onEnd(goods, error);
    });
}

// The order is closed in the same save as its goods, so they are given exactly once.
PurchaseManager::Items PurchaseManager::EndOrder(const StoreBundle& bundle, bool isPaid)
{
    const ProfileTransaction transaction;
    // Cleared for a failed payment too, so ResumeOrder doesn't take it up later.
    GameManager::Instance()->GetUserProfile().openOrder = {};
    return isPaid ? GiveItem(bundle) : Items();
}

// If the game was killed during a payment, the player still gets what he has paid for.
void PurchaseManager::ResumeOrder()
{
    GameManager* game = GameManager::Instance();
    if (!game || game->GetUserProfile().openOrder.number == 0)
        return;
    const StoreOrder   order   = game->GetUserProfile().openOrder;
    const StoreBundle* product = GetStoreBundleItem(order.productID);
    const auto&        memory  = InappPurchaseManager::deviceMemory;
    // Goods are given only if the device memory confirms this order number. The order is closed in
    // either case, so the next start doesn't handle it again.
    EndOrder(product ? product->MakeFor(order.subject) : StoreBundle(), product && memory && memory(order.number));
}

PurchaseManager::Items PurchaseManager::GiveItem(const StoreBundle& bundle)
{
    Items                          goods;
    RandomPicker<StoreProductItem> picker;
    for (const StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
        if (const StoreProductItem* drawn = picker.Pick(group.storeProductItemList))
            goods.push_back(drawn->item);

    const ProfileTransaction transaction;
    GiveRewards(goods);
    ChooseGear(goods);
    MarkAsSold(bundle);
    return goods;
}

void PurchaseManager::MarkAsSold(const StoreBundle& bundle)
{
    constexpr int   FreePrizeReminder = 2;
    constexpr float SecondsInAnHour   = 3600;

    GameManager& game    = *GameManager::Instance();
    UserProfile& profile = game.GetUserProfile();

    // The whole record is replaced, which also drops the videos counted so far; the next purchase
    // by ads starts afresh.
    GetBundleRecord(bundle.productID) = { .productID = bundle.productID, .isBought = true };
    for (DailyDealItem& deal : profile.dailyDealItems)
        deal.isTaken |= deal.productID == bundle.productID;
    // Moves on to the next free prize and wraps at the end: on a shelf of 4, index 3 becomes (3 +
    // 1) % 4 = 0.
    if (bundle.bundleCategary == StoreBundleType::Free_Prizes)
        profile.freePrizeClaimRewardIndex =
            (profile.freePrizeClaimRewardIndex + 1) % static_cast<int>(GetCategaryData(bundle.bundleCategary)->itemList.size());
    if (bundle.coolDownHours <= 0)
        return;
    game.GetTimerManager().RegisterTimeEvent(bundle.CoolDownTimerId(), {}, TimerManager::eUnitType::HOURS, bundle.coolDownHours,
                                             true);
    // The timer takes hours, the reminder seconds: a cool-down of 4 hours becomes 4 * 3600 =
    // 14400. Both use the same id.
    if (bundle.bundleCategary == StoreBundleType::Free_Prizes &&
        RemoteConfigHandler::Instance().GetMobileNotificationKeys().isFreeRewards)
        MobileNotificationManager::Instance().RemindLater(FreePrizeReminder, "Your next free prize is ready!",
                                                          bundle.coolDownHours * SecondsInAnHour, bundle.CoolDownTimerId());
}
