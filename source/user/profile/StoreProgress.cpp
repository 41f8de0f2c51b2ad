/*
 * Tells the reflection which fields of the store's structs belong to the saved profile. Saves find
 * them by name, so a renamed field no longer finds its old value, while the order here is free.
 */
#include "user/profile/StoreProgress.h"

#include "engine/reflection/Reflect.h"

REFLECT(DailyDealItem)
{
    FIELD(productID);
    FIELD(isTaken);
}

REFLECT(StoreBundleSavaDataItem)
{
    FIELD(productID);
    FIELD(watchAdCount);
    FIELD(isBought);
}

REFLECT(StoreOrder)
{
    FIELD(number);
    FIELD(productID);
    FIELD(subject);
}

REFLECT(RankedGoods)
{
    FIELD(number);
    FIELD(item);
}

REFLECT(DailyRewardProgress)
{
    FIELD(lastClaimDate);
    FIELD(claimedDays);
}

REFLECT(DiscountOffer)
{
    FIELD(productID);
    FIELD(discountPercentage);
}

REFLECT(Gacha)
{
    FIELD(id);
    FIELD(tempID);
    FIELD(isUnlocking);
}

REFLECT(GachasSaveData)
{
    FIELD(Gachas);
}
