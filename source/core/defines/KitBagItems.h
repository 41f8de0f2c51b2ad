#pragma once

// Gear that helps a little in a match. Numbers are saved.
enum class KitBagItems {
    None     = 0,
    Bat_1    = 1,
    Bat_2    = 2,
    Bat_3    = 3,
    Ball_1   = 100,
    Ball_2   = 101,
    Ball_3   = 102,
    Gloves_1 = 200,
    Gloves_2 = 201,
    Gloves_3 = 202,
    Shoes_1  = 300,
    Shoes_2  = 301,
    Shoes_3  = 302,
    KitBag_1 = 400,
    KitBag_2 = 401,
    KitBag_3 = 402
};

// The values that gear improves.
enum class KitBagItemAttributeType {
    ShotPower,
    BatCollision,
    BatTiming,
    Spin,
    AngleDeviation,
    Swing,
    NoBallChancesReduction,
    RBWSpeedIncrement
};

enum class MultiplayerBuffItemID { None = 0, Yorker_Ball = 1, Bouncer_Ball = 2, FullToss_Ball = 3 };
enum class MultiplayerBuffItemRarity { None, Bronze, Silver, Gold };
enum class MultiplayerBuffItemActivationType { None, Passive, ActiveOnCondtion };
enum class BuffCatagory { None, Bowling, Batting };

// Off a spinner, the bouncer would only come to the thigh.
constexpr bool GetNeedsFastBowler(MultiplayerBuffItemID buff)
{
    return buff == MultiplayerBuffItemID::Bouncer_Ball;
}

// The sections of the store. Numbers are saved and sent.
enum class StoreBundleType {
    Coins,
    Gems,
    Energy,
    Tickets,
    Free_Prizes,
    Packs,
    Daily_Deals,
    Offers,
    Powerups,
    KitItems,
    Jersey = 100,
    Bats   = 200,
    Balls,
    Gloves,
    Shoes,
    KitBag,
    NoStoreIAP = 10000,  // sold by other screens, not by the store
    NoAds      = 20000
};
