#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "core/defines/RankedTypes.h"

#include <string>
#include <vector>

struct JerseyItemData;

// What the online shops sell and for how much. Prices are in MC or MP; None means real money, for the store's product IAPName.

struct JerseyLotData
{
    int                     Set          = 0;
    MultiplayerCurrencyType CurrencyType = MultiplayerCurrencyType::MC;
    int                     Value        = 0;  // for each of its jerseys
    std::string             Name;
    std::string             IAPName;
};

// Of a logo or a bat sticker. Unique ones are won, not sold.
struct ShopItemData
{
    int         UID      = 0;
    int         Set      = 0;
    int         isUnique = 0;
    std::string Sign;  // a logo's icon
};

struct SetCurrencyData
{
    int                     Set          = 0;
    MultiplayerCurrencyType CurrencyType = MultiplayerCurrencyType::MC;
    int                     Value        = 0;
    std::string             IapName;
};

struct McMpIAPData
{
    int         UID   = 0;
    int         Value = 0;
    std::string IAPName;
    std::string DiscountName;
};

struct CardCurrencyData
{
    RankedCardType          CardType            = RankedCardType::None;
    MultiplayerCurrencyType CurrencyType        = MultiplayerCurrencyType::MC;
    int                     InGameCurrencyValue = 0;
    std::string             IAPName;
    std::string             DiscountName;
    Defines::Nationality    Nationality{};  // of a national pack
};

struct ShopTables
{
    std::vector<JerseyLotData>    jerseyLots;
    std::vector<ShopItemData>     logos;
    std::vector<SetCurrencyData>  logoPrices;
    std::vector<ShopItemData>     batStickers;
    std::vector<SetCurrencyData>  batStickerPrices;
    std::vector<McMpIAPData>      mc, mp;
    std::vector<CardCurrencyData> packs;

    static const ShopTables& Get();

    const CardCurrencyData* FindPack(RankedCardType pack) const;
};

// The store's product for one card of that tier.
std::string GetPlayerProduct(RankedCardType type);
