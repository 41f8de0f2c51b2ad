#include "online/ranked/ShopTables.h"

#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"

REFLECT(JerseyLotData)
{
    FIELD(Set);
    FIELD(CurrencyType);
    FIELD(Value);
    FIELD(Name);
    FIELD(IAPName);
}

REFLECT(ShopItemData)
{
    FIELD(UID);
    FIELD(Set);
    FIELD(isUnique);
    FIELD(Sign);
}

REFLECT(SetCurrencyData)
{
    FIELD(Set);
    FIELD(CurrencyType);
    FIELD(Value);
    Field("IAPName", &Self::IapName);
}

REFLECT(McMpIAPData)
{
    FIELD(UID);
    FIELD(IAPName);
    FIELD(DiscountName);
}

REFLECT(CardCurrencyData)
{
    FIELD(CardType);
    FIELD(CurrencyType);
    FIELD(InGameCurrencyValue);
    FIELD(IAPName);
    FIELD(DiscountName);
    FIELD(Nationality);
}

const ShopTables& ShopTables::Get()
{
    static const ShopTables tables = [] {
        ShopTables read;
        if (!LoadTable("Data/JerseyLotCurrency", read.jerseyLots) || !LoadTable("Data/LogoItems", read.logos) ||
            !LoadTable("Data/LogoSetCurrency", read.logoPrices) || !LoadTable("Data/BatStickerItems", read.batStickers) ||
            !LoadTable("Data/BatStickerLotCurrency", read.batStickerPrices) || !LoadTable("Data/McIAP", read.mc) ||
            !LoadTable("Data/MpIAP", read.mp) || !LoadTable("Data/RankedCardCurrencyValues", read.packs))
            Log::Error("Some of the online shops stay empty.");
        return read;
    }();
    return tables;
}

const CardCurrencyData* ShopTables::FindPack(RankedCardType pack) const
{
    const auto found = std::ranges::find(packs, pack, &CardCurrencyData::CardType);
    return found == packs.end() ? nullptr : &*found;
}

std::string GetPlayerProduct(RankedCardType type)
{
    return "player_" + ToSmallLetters(ToText(type));
}
