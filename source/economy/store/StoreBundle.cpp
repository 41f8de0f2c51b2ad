/*
 * Describes a store product: how it is read from data, what it costs now, what it may contain and
 * how long its timers still run. The reflected fields come from the data, while shelf, currency
 * and current price are derived, so SetData must run before the price or the cool-down id is used.
 * The timers themselves live in the GameManager's TimerManager and are found by the ids built
 * here.
 */
#include "economy/store/StoreBundle.h"

#include "core/timers/TimerManager.h"
#include "economy/store/Goods.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"

#include <cmath>
#include <fmt/format.h>

REFLECT(StoreProductItem)
{
    FIELD(uid);
    FIELD(probability);
    FIELD(item);
}

REFLECT(StoreProductItemGroup)
{
    Field("items", &StoreProductItemGroup::storeProductItemList);
}

REFLECT(StoreBundle)
{
    FIELD(productName);
    FIELD(bundleImageName);
    FIELD(productID);
    FIELD(purchaseCost);
    FIELD(discountPercentage);
    FIELD(twinDiscount);
    FIELD(coolDownHours);
    FIELD(offerHours);
    FIELD(isOneTime);
    Field("groups", &StoreBundle::StoreProductItemGroupList);
}

REFLECT(StoreDataContainerCategory)
{
    FIELD(type);
    FIELD(itemList);
}

// Integer division rounds the price down: 99 with 15 percent off is 99 * 85 / 100 = 84. The
// minimum of 1 keeps a small price from vanishing, as 1 at half price would give 0.
void StoreBundle::SetData(StoreBundleType category)
{
    bundleCategary = category;
    currencyType   = GetCurrencyOf(purchaseCost);
    currentPrice   = std::max(purchaseCost.value * (100 - discountPercentage) / 100, 1);
}

StoreBundle StoreBundle::MakeFor(const std::string& subject) const
{
    StoreBundle bundle = *this;
    for (StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
        for (StoreProductItem& one : group.storeProductItemList)
            if (one.item.subType.empty())
                one.item.subType = subject;
    return bundle;
}

ItemAttributes StoreBundle::GetCurrentCost() const
{
    ItemAttributes cost = purchaseCost;
    cost.value          = currentPrice;
    return cost;
}

std::vector<ItemAttributes> StoreBundle::GetAllItems() const
{
    std::vector<ItemAttributes> items;
    for (const StoreProductItemGroup& group : StoreProductItemGroupList)
        for (const StoreProductItem& one : group.storeProductItemList)
            items.push_back(one.item);
    return items;
}

// Looks at the first item of the first group that has one, or gives 0 for a bundle without items.
int StoreBundle::GetSingleItemValue() const
{
    const std::vector<ItemAttributes> items = GetAllItems();
    return items.empty() ? 0 : items.front().value;
}

// Adds up amounts over all alternatives, not over what a buyer draws. A group that offers either
// of two single cards counts as 2.
int StoreBundle::GetCardCount() const
{
    int cards = 0;
    for (const ItemAttributes& item : GetAllItems())
        cards += item.type == ItemType::PlayerCard ? item.value : 0;
    return cards;
}

std::string StoreBundle::CoolDownTimerId() const
{
    return bundleCategary == StoreBundleType::Free_Prizes ? FreePrizeTimerKey : productID + "_CoolDown";
}

bool StoreBundle::IsCoolDownTimerPresent() const
{
    GameManager* game = GameManager::Instance();
    return game && game->GetTimerManager().IsTimerRunning(CoolDownTimerId());
}

std::string StoreBundle::GetCoolDownTimeString() const
{
    GameManager* game = GameManager::Instance();
    return game ? game->GetTimerManager().GetFormatedTime(CoolDownTimerId()) : "";
}

std::string StoreBundle::OfferTimerId() const
{
    return productID + "_Offer";
}

std::string StoreBundle::GetOfferTimeString() const
{
    constexpr int MinutesInAnHour = 60, MinutesInADay = 24 * MinutesInAnHour;

    GameManager* game = GameManager::Instance();
    if (!game || offerHours <= 0)
        return "";
    // Rounded up, so the last seconds show as 1 min. The larger units are then cut: 3000 minutes
    // give 2 days, 1500 give 25 h and 61 give 1 h, while exactly 60 stays 60 min.
    const int minutes = static_cast<int>(std::ceil(game->GetTimerManager().GetTimeRemainingInMinutes(OfferTimerId())));
    if (minutes >= 2 * MinutesInADay)
        return fmt::format("ends in {} days", minutes / MinutesInADay);
    return minutes > MinutesInAnHour ? fmt::format("ends in {} h", minutes / MinutesInAnHour)
                                     : fmt::format("ends in {} min", minutes);
}
