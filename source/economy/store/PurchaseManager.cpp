#include "economy/store/PurchaseManager.h"

#include "core/defines/Constants.h"
#include "core/util/RandomPicker.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(PurchaseManager)
{}

namespace
{
using Gift = std::function<void(GameManager&)>;

// How an item reaches the player; none if nothing can keep it for him.
Gift FindGift(const ItemAttributes& item)
{
    const std::optional<Wallet>      currency = FromText<Wallet>(item.subType);
    const std::optional<KitBagItems> gear     = FromText<KitBagItems>(item.subType);
    if (item.type == ItemType::Wallet && currency)
        return [&item, to = *currency](GameManager& game) { game.GetUserWallet().Add(to, item.value); };
    if (item.type == ItemType::SinglePlayerBuff && gear)
        return [&item, to = *gear](GameManager& game) { game.GetUserProfile().AddKitbagItemToInventory(to, item.value); };
    if (item.type == ItemType::NoAds && item.subType == "LimitedTime")
    {
        const float days = std::strtof(item.subType_1.c_str(), nullptr);
        if (days <= 0)
            return {};
        return [days](GameManager& game) {
            constexpr float HoursOfADay                      = 24;
            game.GetUserProfile().isTimeBaseNoAdsIAPPurchase = true;
            game.GetTimerManager().RegisterTimeEvent(
                Defines::NoAdsTimerKey, [&game] { game.OnNoAdsCoolDownTimerOver(); }, TimerManager::eUnitType::HOURS,
                days * HoursOfADay, true);
        };
    }
    if (item.type == ItemType::NoAds)
        return [](GameManager& game) { game.GetUserProfile().isNoAdsIAPPurchase = true; };
    return {};
}

// Nothing is charged for goods that can't be delivered.
bool GetCanDeliver(const StoreBundle& bundle)
{
    for (const StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
        for (const StoreProductItem& one : group.storeProductItemList)
            if (!FindGift(one.item))
                return false;
    return GameManager::Instance() != nullptr;
}
}

void PurchaseManager::OnCreate()
{
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    if (!LoadTable("Data/Economy/StoreData", m_Categories))
        Log::Error("The store is empty.");
    for (StoreCategory& category : m_Categories)
        for (StoreBundle& bundle : category.itemList)
            bundle.bundleCategary = category.type;
}

const StoreCategory* PurchaseManager::GetCategaryData(StoreBundleType type) const
{
    const auto found = std::ranges::find(m_Categories, type, &StoreCategory::type);
    return found != m_Categories.end() ? &*found : nullptr;
}

const StoreBundle* PurchaseManager::GetStoreBundleItem(const std::string& productID) const
{
    for (const StoreCategory& category : m_Categories)
    {
        const auto found = std::ranges::find(category.itemList, productID, &StoreBundle::productID);
        if (found != category.itemList.end())
            return &*found;
    }
    return nullptr;
}

StorePopupItems PurchaseManager::GetRewardsList(const StoreBundle& bundle) const
{
    StorePopupItems content;
    for (const StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
        for (const auto& [uid, probability, item] : group.storeProductItemList)
        {
            if (const std::optional<Wallet> currency = FromText<Wallet>(item.subType);
                item.type == ItemType::Wallet && currency)
                content.storeproducts[*currency] += item.value;
            const std::optional<RankedCardType> rarity = FromText<RankedCardType>(item.subType);
            if (item.type != ItemType::PlayerCard || !rarity)
                continue;
            content.isPlayerCard = true;
            content.playerCardWithRarity[*rarity] += item.value;
            if (*rarity != RankedCardType::Bronze && *rarity != RankedCardType::Starter)
                content.rareCards += item.value;
        }
    return content;
}

void PurchaseManager::PurchaseProduct(const std::string& productID, const Completion& onEnd)
{
    const StoreBundle* bundle = GetStoreBundleItem(productID);
    if (!bundle || bundle->purchaseCost.type != ItemType::IAP)
        return onEnd(bundle, "This is not sold for money.");
    if (!GetCanDeliver(*bundle))
        return onEnd(bundle, bundle->productName + " can't be delivered yet.");

    inappPurchaseManager.Pay(*bundle, [this, bundle, onEnd](const std::string& error) {
        if (error.empty())
        {
            Grant(*bundle);
            onPurchased.Call(*bundle);
        }
        onEnd(bundle, error);
    });
}

void PurchaseManager::Grant(const StoreBundle& bundle)
{
    RandomPicker<StoreProductItem> picker(static_cast<std::uint64_t>(Random::Other().Int(0, std::numeric_limits<int>::max())));
    for (const StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
        if (const StoreProductItem* drawn = picker.Pick(group.storeProductItemList))
            AddItemToInventory(drawn->item);
}

bool PurchaseManager::AddItemToInventory(const ItemAttributes& item)
{
    GameManager* game    = GameManager::Instance();
    const Gift   deliver = FindGift(item);
    if (!game || !deliver)
    {
        Log::Error(fmt::format("Not given to the player: {} of {} {}. The store doesn't know where it belongs.", item.value,
                               ToText(item.type), item.subType));
        return false;
    }
    deliver(*game);
    game->SaveUserProfileData();
    return true;
}
