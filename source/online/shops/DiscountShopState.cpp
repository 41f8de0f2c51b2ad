/*
 * Shows the current offers for the online team and sells them for real money. DiscountShelf keeps
 * a tile for each offer and passes a purchase to onBuy, which both screens set before they fill
 * the shelf. Their handlers call BuyOffer, which takes over the purchased goods and then reports
 * back. The shop then shows its shelf anew, the other screen closes, and new players open in a
 * view of their own.
 */
#include "online/shops/DiscountShopState.h"

#include "core/defines/ItemAttributes.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedIAPHelper.h"
#include "online/shops/ShopItemView.h"
#include "online/shops/ShopPicture.h"
#include "ui/SceneParts.h"

REFLECT(DiscountShelf)
{
    FIELD(m_SampleItem);
    FIELD(m_ItemNAText);
}

REFLECT(DiscountShopState)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Shelf);
}

REFLECT(OffersMultiplayer)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Shelf);
}

namespace
{
// What uid means depends on the type: a jersey, the card type of a pack, or a player in the
// database. The two currencies don't use it.
void ShowOfferPicture(ShopPicture& picture, const MultiplayerOffer& offer)
{
    using enum DiscountItemType;
    switch (offer.itemType)
    {
    case Jersey: return picture.ShowJersey(offer.uid);
    case MP: return picture.ShowGoods("Heap5", { .type = ItemType::RankedMoney, .subType = "MP" });
    case MC: return picture.ShowGoods("Heap5", { .type = ItemType::RankedMoney, .subType = "MC" });
    case PlayerPack: return picture.ShowGoods("Pack" + ToText(static_cast<RankedCardType>(offer.uid)), {});
    // The id must be in the database, because the result is dereferenced at once.
    case Player: return picture.ShowPlayer(*RankedDataUpdater::Instance().GetPlayerFromDatabase(offer.uid));
    }
}

// `onBought` gets the new players, once the team has the purchased item. A new jersey is worn at once.
void BuyOffer(const MultiplayerOffer& offer, std::function<void(const RankedCards& cards)> onBought)
{
    // Jerseys and players share a product, so the purchase also needs the id of the item. The
    // other types pass an empty text.
    const bool isOneOfMany = offer.itemType == DiscountItemType::Jersey || offer.itemType == DiscountItemType::Player;
    // The callback holds its own copies of the offer and of onBought, since the purchase may
    // finish long after this function has returned.
    RankedIAPHelper::RealCurrencyPurchase(
        offer.productID, isOneOfMany ? std::to_string(offer.uid) : "", [offer, onBought = std::move(onBought)] {
            const RankedCards cards = TakeParkedGoods();
            if (offer.itemType == DiscountItemType::Jersey)
                RankedDataUpdater::Instance().Change([&offer](RankedUserModel& team) { team.s_jer_id = offer.uid; });
            onBought(cards);
        });
}

// `menu` is null if its scene has ended meanwhile.
void ShowBoughtCards(IUIStateMachine* menu, const RankedCards& cards, const std::string& title)
{
    // A purchase without players, such as money or a jersey, leaves the cards empty and opens
    // nothing.
    if (menu && !cards.empty())
        GeneratedCardsView::Open(*menu, cards, title);
}
}

void DiscountShelf::Show(const std::vector<MultiplayerOffer>& offers)
{
    SetShown(m_ItemNAText, offers.empty());
    // Tiles are only added, never removed. If five offers are followed by two, no tile is cloned
    // and the loop below hides the last three for later use.
    while (m_WidgetViews.size() < offers.size())
        m_WidgetViews.emplace_back(m_SampleItem.Get()->GetGameObject().Clone(&GetGameObject()).Get<ShopItemView>());
    for (std::size_t i = 0; i < m_WidgetViews.size(); ++i)
    {
        ShopItemView& tile = *m_WidgetViews[i].Get();
        tile.GetGameObject().SetActive(i < offers.size());
        if (i >= offers.size())
            continue;
        const MultiplayerOffer& offer   = offers[i];
        const bool              isOwned = GetIsOwned(offer);
        // Captures the offer by value, because the list need not outlive this call while a click
        // comes later.
        tile.onPurchaseClickEvent       = [this, offer](int, ItemPurchaseType) { onBuy(offer); };
        tile.UpdateView({ .itemID            = static_cast<int>(i),
                          .itemValue         = offer.itemName,
                          .note              = isOwned ? "Yours already" : "",
                          .realCurrencyValue = isOwned ? "" : offer.discountValue,
                          .originalPrice     = isOwned ? "" : offer.originalPrice,
                          .discountValue     = offer.discountPercent });
        ShowOfferPicture(tile.GetPicture(), offer);
    }
}

void DiscountShopState::OnShow()
{
    DiscountShelf& shelf = *m_Shelf.Get();
    shelf.onBuy          = [this](const MultiplayerOffer& offer) {
        // WhileAlive guards only what touches this screen. The goods are taken over in BuyOffer
        // itself, so a purchase still counts if the player has left the shop meanwhile.
        BuyOffer(offer, WhileAlive(*this, [this, title = offer.itemName](const RankedCards& cards) {
                     // Fills the shelf again, as the purchase may have changed what is offered or
                     // already owned.
                     OnShow();
                     ShowBoughtCards(GetStateMachine(), cards, title);
                 }));
    };
    shelf.Show(FindOffers());
}

void OffersMultiplayer::OnShow()
{
    DiscountShelf& shelf = *m_Shelf.Get();
    shelf.onBuy          = [this](const MultiplayerOffer& offer) {
        // The title is copied out of the offer, so the cards can still be named after the
        // purchase.
        BuyOffer(offer, WhileAlive(*this, [this, title = offer.itemName](const RankedCards& cards) {
                     Close();
                     ShowBoughtCards(GetStateMachine(), cards, title);
                 }));
    };
    shelf.Show(FindOffers());
}
