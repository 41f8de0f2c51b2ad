#include "economy/store/StoreBundle.h"

#include "core/timers/TimerManager.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"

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
    Field("groups", &StoreBundle::StoreProductItemGroupList);
}

REFLECT(StoreCategory)
{
    FIELD(type);
    FIELD(itemList);
}

int StoreBundle::GetSingleItemValue() const
{
    for (const StoreProductItemGroup& group : StoreProductItemGroupList)
        if (!group.storeProductItemList.empty())
            return group.storeProductItemList.front().item.value;
    return 0;
}

bool StoreBundle::IsSinglePlayerCard() const
{
    int cards = 0;
    for (const StoreProductItemGroup& group : StoreProductItemGroupList)
        for (const StoreProductItem& one : group.storeProductItemList)
            cards += one.item.type == ItemType::PlayerCard ? one.item.value : 0;
    return cards == 1;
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
