#include "core/defines/KitBagItems.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(KitBagItems, None, Bat_1, Bat_2, Bat_3, Ball_1, Ball_2, Ball_3, Gloves_1, Gloves_2, Gloves_3, Shoes_1, Shoes_2,
             Shoes_3, KitBag_1, KitBag_2, KitBag_3)
REFLECT_ENUM(MultiplayerBuffItemID, None, Yorker_Ball, Bouncer_Ball, FullToss_Ball)
REFLECT_ENUM(KitBagItemAttributeType, ShotPower, BatCollision, BatTiming, Spin, AngleDeviation, Swing, NoBallChancesReduction,
             RBWSpeedIncrement)
REFLECT_ENUM(MultiplayerBuffItemRarity, None, Bronze, Silver, Gold)
REFLECT_ENUM(MultiplayerBuffItemActivationType, None, Passive, ActiveOnCondtion)
REFLECT_ENUM(BuffCatagory, None, Bowling, Batting)
REFLECT_ENUM(StoreBundleType, Coins, Gems, Energy, Tickets, Free_Prizes, Packs, Daily_Deals, Offers, Powerups, KitItems, Jersey,
             Bats, Balls, Gloves, Shoes, KitBag, NoStoreIAP, NoAds)
