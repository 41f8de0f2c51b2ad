/*
 * Runs the shops in which a team buys an item once and wears one at a time. The base class does
 * the work: ShowOffers asks the derived class for its offers, fills one tile for each and hooks up
 * the tile's callbacks. A purchase or selection changes the team's model and then runs ShowOffers
 * again, so the tiles are drawn from the model and keep no state of their own here. Derived
 * classes supply the offers, the pictures and, through m_Owned and m_Worn, the fields of the model
 * that they work on.
 */
#include "online/shops/ItemShopView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "online/shops/KitPreview.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/ShopItemView.h"
#include "online/shops/ShopPicture.h"
#include "ui/SceneParts.h"

REFLECT(ItemShopView)
{
    Base<Orvel::UI::AnimatableState>();
    // Optional because LogoShopView previews in m_Look instead. The jersey and bat sticker shops
    // use it without a check, so their scenes must set it.
    OPTIONAL_FIELD(m_Preview);
    FIELD(m_SampleItem);
    FIELD(m_Items);
}

REFLECT(JerseyShopView)
{
    Base<ItemShopView>();
    FIELD(m_JerseyTitleText);
}

REFLECT(LogoShopView)
{
    Base<ItemShopView>();
    FIELD(m_Look);
}

REFLECT(BatStickerShopView)
{
    Base<ItemShopView>();
}

namespace
{
bool GetIsOwned(const std::vector<int>& owned, int id)
{
    return std::ranges::count(owned, id) > 0;
}

// Sets count from 1, so set 1 reads prices[0]. Set 0 becomes -1, which as an unsigned number is
// huge, and so is caught by the same test as a set beyond the table. In both cases the price is
// the default one and `product` stays untouched.
RankedPrice GetSetPrice(const std::vector<SetCurrencyData>& prices, int set, std::string& product)
{
    const std::size_t place = static_cast<std::size_t>(set - 1);
    if (place >= prices.size())
        return {};
    product = prices[place].IapName;
    return { prices[place].CurrencyType, prices[place].Value };
}
}

void ItemShopView::OnShow()
{
    ShowOffers();
}

void ItemShopView::ShowOffers()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (!team)
        return;
    std::vector<Offer> offers = GetOffers();
    std::erase_if(offers, [&](const Offer& offer) { return offer.isUnique && !GetIsOwned(team->*m_Owned, offer.id); });
    // Puts the unique items that the team owns in front, and keeps the order of the table within
    // both groups.
    std::ranges::stable_partition(offers, &Offer::isUnique);

    // Tiles are reused when the list is shown again. Their number only grows, and the loop below
    // hides those without an offer.
    while (m_Tiles.size() < offers.size())
        m_Tiles.emplace_back(m_SampleItem.Get()->GetGameObject().Clone(m_Items.Get()).Get<ShopItemView>());
    // Must come after the erasing and sorting above, which would invalidate the iterator or leave
    // it at another item.
    const auto worn = std::ranges::find(offers, team->*m_Worn, &Offer::id);
    for (std::size_t i = 0; i < m_Tiles.size(); ++i)
    {
        ShopItemView& tile = *m_Tiles[i].Get();
        tile.GetGameObject().SetActive(i < offers.size());
        if (i >= offers.size())
            continue;
        const Offer& offer        = offers[i];
        // Copies the offer, because `offers` is gone by the time the player clicks.
        tile.onPurchaseClickEvent = [this, offer](int, ItemPurchaseType type) { OnClickPurchaseItem(offer, type); };
        tile.onUpdateSelection    = [this](int id) { OnSelectItem(id); };
        tile.onPreviewItem        = [this](int id) { PreviewItem(id); };
        // The store is only asked for the price of a product if the offer has no in-game currency.
        // For the type, the worn item is tested first: it is normally owned as well and would
        // otherwise appear as merely bought.
        tile.UpdateView({ .itemID            = offer.id,
                          .itemValue         = offer.name,
                          .price             = offer.price,
                          .realCurrencyValue = PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(
                              offer.price.currency == MultiplayerCurrencyType::None ? offer.product : ""),
                          .type = offer.id == team->*m_Worn              ? ShopItemDataType::isSelected
                                  : GetIsOwned(team->*m_Owned, offer.id) ? ShopItemDataType::bought
                                                                         : ShopItemDataType::NYB });
        ShowPicture(tile.GetPicture(), offer.id);
    }
    if (KitPreview* preview = m_Preview.Get())
        preview->GetGameObject().SetActive(!offers.empty());
    if (offers.empty())
        return;
    // The preview is never empty: it begins with what the team wears or, if that isn't here, with the first item.
    const std::size_t first = worn == offers.end() ? 0 : static_cast<std::size_t>(worn - offers.begin());
    m_Tiles[first].Get()->Choose();
    m_Tiles[first].Get()->TakeFocus();
    PreviewItem(offers[first].id);
}

void ItemShopView::OnClickPurchaseItem(const Offer& offer, ItemPurchaseType type)
{
    // Captures the item, because the player may select another one before the purchase is complete.
    const int  id   = offer.id;
    // A purchase may finish after the player has left, so the redraw is tied to the life of this
    // view. For the same reason the callbacks that change the model capture copies of m_Owned and
    // m_Worn and not `this`.
    const auto show = WhileAlive(*this, [this] { ShowOffers(); });
    if (type == ItemPurchaseType::InGame)
        return RankedIAPHelper::AskAndBuy(
            *GetStateMachine(), m_Noun, offer.price,
            [owned = m_Owned, worn = m_Worn, id](RankedUserModel& team) {
                // Keeps an ID from being listed twice if the team already has the item.
                if (!GetIsOwned(team.*owned, id))
                    (team.*owned).push_back(id);
                team.*worn = id;
            },
            show);
    // The redraw comes last because it reads the model, which must by then contain the goods and
    // the new worn item.
    RankedIAPHelper::RealCurrencyPurchase(offer.product, std::to_string(id), [worn = m_Worn, id, show] {
        TakeParkedGoods();
        RankedDataUpdater::Instance().Change([=](RankedUserModel& team) { team.*worn = id; });
        show();
    });
}

void ItemShopView::OnSelectItem(int id)
{
    RankedDataUpdater::Instance().Change([this, id](RankedUserModel& team) { team.*m_Worn = id; });
    // Redraws the whole list, since the tile that was worn before changes too.
    ShowOffers();
}

// The constructors of the derived shops set m_Owned and m_Worn, which ShowOffers dereferences
// without a check.
JerseyShopView::JerseyShopView()
{
    m_Noun  = "jersey";
    m_Owned = &RankedUserModel::i_jer;
    m_Worn  = &RankedUserModel::s_jer_id;
}

void JerseyShopView::OnShow()
{
    SetWords(m_JerseyTitleText, m_Lot.Name);
    ItemShopView::OnShow();
}

// Jerseys have no price of their own: each one of the lot's set gets the price and the store
// product of the lot.
std::vector<ItemShopView::Offer> JerseyShopView::GetOffers() const
{
    std::vector<Offer> offers;
    for (const JerseyItemData& jersey : GameDataReader::Instance().jerseyData)
        if (jersey.Set == m_Lot.Set)
            offers.push_back(
                { jersey.UID, jersey.Name, jersey.isUnique > 0, { m_Lot.CurrencyType, m_Lot.Value }, m_Lot.IAPName });
    return offers;
}

void JerseyShopView::ShowPicture(ShopPicture& picture, int id) const
{
    picture.ShowJersey(id);
}

void JerseyShopView::PreviewItem(int id)
{
    m_Preview.Get()->ShowJersey(id);
}

LogoShopView::LogoShopView()
{
    m_Noun  = "logo";
    m_Owned = &RankedUserModel::i_logos;
    m_Worn  = &RankedUserModel::s_logo_id;
}

std::vector<ItemShopView::Offer> LogoShopView::GetOffers() const
{
    std::vector<Offer> offers;
    for (const ShopItemData& logo : ShopTables::Get().logos)
    {
        // The name stays empty, as only the ID, the uniqueness and the set are read from the
        // table. The reference is used up before the next emplace_back, which could move the
        // elements.
        Offer& offer = offers.emplace_back(Offer{ .id = logo.UID, .isUnique = logo.isUnique > 0 });
        offer.price  = GetSetPrice(ShopTables::Get().logoPrices, logo.Set, offer.product);
    }
    return offers;
}

void LogoShopView::ShowPicture(ShopPicture& picture, int id) const
{
    picture.ShowLogo(id);
}

void LogoShopView::PreviewItem(int id)
{
    m_Look.Get()->ShowLogo(id);
}

BatStickerShopView::BatStickerShopView()
{
    m_Noun  = "bat sticker";
    m_Owned = &RankedUserModel::i_bat;
    m_Worn  = &RankedUserModel::s_bat;
}

std::vector<ItemShopView::Offer> BatStickerShopView::GetOffers() const
{
    std::vector<Offer> offers;
    for (const ShopItemData& sticker : ShopTables::Get().batStickers)
    {
        // Works like the logos, but with its own price table, so the same set number can cost
        // something else here.
        Offer& offer = offers.emplace_back(Offer{ .id = sticker.UID, .isUnique = sticker.isUnique > 0 });
        offer.price  = GetSetPrice(ShopTables::Get().batStickerPrices, sticker.Set, offer.product);
    }
    return offers;
}

void BatStickerShopView::ShowPicture(ShopPicture& picture, int id) const
{
    picture.ShowBat(id);
}

void BatStickerShopView::PreviewItem(int id)
{
    m_Preview.Get()->ShowBat(id);
}
