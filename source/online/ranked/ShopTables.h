#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "core/defines/RankedTypes.h"

#include <string>
#include <vector>

struct JerseyItemData;

// The items and prices of the online shops. Prices are in MC or MP; None means real money, for the store's product IAPName.

struct JerseyLotData
{
    int                     Set          = 0;
    MultiplayerCurrencyType CurrencyType = MultiplayerCurrencyType::MC;
    int                     Value        = 0;  // the price of each jersey
    std::string             Name;
    std::string             IAPName;
};

// A logo or a bat sticker. Unique ones can only be won.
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
    int         UID = 0;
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
    Defines::Nationality    Nationality{};  // for a national pack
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

// The store's product for a single card of this tier.
std::string GetPlayerProduct(RankedCardType type);
