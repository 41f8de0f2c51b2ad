/*
 * Turns the table of discounts into offers that the shop can show. FindOffers loads the rows,
 * finds the store product of each, asks the store for its price and drops those without one.
 * GetDiscountProduct picks the table to search by itemType, since the same uid means something
 * else in each. The product at full price is found by cutting the ending off the discount
 * product's name.
 */
#include "online/shops/MultiplayerOffer.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/RankedGoods.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/remote/RemoteTable.h"

#include <fmt/format.h>

REFLECT_ENUM(DiscountItemType, Jersey, MP, MC, PlayerPack, Player)

REFLECT(MultiplayerOffer)
{
    FIELD(uid);
    FIELD(itemType);
    FIELD(discountPercent);
}

namespace
{
constexpr std::string_view DiscountEnding = "_discount";

// Searches any table by the member that holds its id. The result points into the table itself, so
// it holds only while that vector is unchanged; null means no such row.
template <class Row, class Id>
const Row* FindRow(const std::vector<Row>& rows, Id Row::* id, Id wanted)
{
    const auto found = std::ranges::find(rows, wanted, id);
    return found == rows.end() ? nullptr : &*found;
}

const RankedPlayerDatum* FindCard(const MultiplayerOffer& offer)
{
    return RankedDataUpdater::Instance().GetPlayerFromDatabase(offer.uid);
}

// For MP and MC the amount is read from productID, so FindOffers must set that first.
std::string GetOfferName(const MultiplayerOffer& offer)
{
    switch (offer.itemType)
    {
    case DiscountItemType::Jersey: return "Jersey";
    case DiscountItemType::MP: return FormatAmount(GetMoneyIn(offer.productID)) + " MPs";
    case DiscountItemType::MC: return FormatAmount(GetMoneyIn(offer.productID)) + " MCs";
    case DiscountItemType::PlayerPack: return ToText(static_cast<RankedCardType>(offer.uid)) + " Pack";
    case DiscountItemType::Player: return FindCard(offer)->Name;
    }
    return {};
}
}

std::string GetDiscountProduct(const MultiplayerOffer& offer)
{
    const ShopTables& tables = ShopTables::Get();
    switch (offer.itemType)
    {
    case DiscountItemType::Jersey:
    {
        const JerseyItemData* jersey = FindRow(GameDataReader::Instance().jerseyData, &JerseyItemData::UID, offer.uid);
        return jersey ? jersey->DiscountName : "";
    }
    case DiscountItemType::MP:
    case DiscountItemType::MC:
    {
        const McMpIAPData* pack =
            FindRow(offer.itemType == DiscountItemType::MP ? tables.mp : tables.mc, &McMpIAPData::UID, offer.uid);
        return pack ? pack->DiscountName : "";
    }
    case DiscountItemType::PlayerPack:
    {
        const CardCurrencyData* pack = tables.FindPack(static_cast<RankedCardType>(offer.uid));
        return pack ? pack->DiscountName : "";
    }
    case DiscountItemType::Player:
    {
        const RankedPlayerDatum* card = FindCard(offer);
        // Player products have no discount name in a table; it is built from the card's type. A
        // base product "gold" would give "gold_discount".
        return card ? GetPlayerProduct(card->CardType) + std::string(DiscountEnding) : "";
    }
    }
    return {};
}

bool GetIsOwned(const MultiplayerOffer& offer)
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // Only jerseys and players can be owned. Money and packs give false, as does a missing team,
    // so they stay on offer.
    return team && ((offer.itemType == DiscountItemType::Jersey && std::ranges::count(team->i_jer, offer.uid) > 0) ||
                    (offer.itemType == DiscountItemType::Player && team->Find(offer.uid)));
}

std::vector<MultiplayerOffer> FindOffers()
{
    std::vector<MultiplayerOffer> offers;
    if (!LoadRemoteTable("discount_multiplayer", "Data/Multiplayer/Discounts", offers))
        return {};
    const InappPurchaseManager& money = PurchaseManager::Instance().inappPurchaseManager;
    for (MultiplayerOffer& offer : offers)
    {
        // Comes first, because the price, the discount and the name below are all looked up with
        // it.
        offer.productID     = GetDiscountProduct(offer);
        offer.discountValue = money.GetLocalizePriceString(offer.productID);
        // An empty price marks an item that can't be bought. It is skipped before the store's
        // bundle is dereferenced, and removed only after the loop, since erasing here would upset
        // the iteration.
        if (offer.discountValue.empty())
            continue;
        // The table may promise another discount than the store gives.
        offer.discountPercent = PurchaseManager::Instance().GetStoreBundleItem(offer.productID)->discountPercentage;
        offer.itemName        = GetOfferName(offer);
        // Cuts by length alone: "gold_discount" has 13 characters, less 9 leaves "gold". The
        // minimum keeps the subtraction from wrapping around for a name shorter than the ending.
        offer.originalPrice   = money.GetLocalizePriceString(
            offer.productID.substr(0, offer.productID.size() - std::min(offer.productID.size(), DiscountEnding.size())));
    }
    std::erase_if(offers, [](const MultiplayerOffer& offer) { return offer.discountValue.empty(); });
    return offers;
}
