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
