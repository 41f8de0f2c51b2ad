#include "core/defines/ItemAttributes.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(ItemType, None, Wallet, Ads, Eligibility, IAP, PlayerCard, RandomPlayerCard, Jersey, ProCam, SinglePlayerBuff,
             MultiPlayerBuff, Tournaments, NoAds, RankedMoney, RankedPack, RankedPlayer, Logo, BatSticker, WheelSpins, Ground)

REFLECT(ItemAttributes)
{
    Field("Type", &ItemAttributes::type);
    Field("SubType", &ItemAttributes::subType);
    Field("SubType_1", &ItemAttributes::subType_1);
    Field("Value", &ItemAttributes::value);
    FIELD(isAspirational);
}
