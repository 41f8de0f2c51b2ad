/*
 * Builds the list of card packs and sells them. OnShow makes a tile for each pack in the shop
 * tables and gives it callbacks that lead to Buy or to a popup with the pack's content. Buy has
 * two ways to pay, and both put the cards into one shared RankedCards object before the result
 * screen opens and reads it.
 */
#include "online/shops/RankedShopView.h"

#include "data/ranked/RankedUserModel.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "online/ranked/RankedCard.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/ShopItemView.h"
#include "online/shops/ShopPicture.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/SpecialCasePopup.h"

#include <fmt/format.h>

REFLECT(RankedShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_SampleItem);
    FIELD(m_Items);
}

namespace
{
void ShowComposition(RankedCardType pack)
{
    const std::map<RankedCardType, int> content = GetPackContent(pack);
    std::string                         text    = "Card composition";
    // The lines follow the order of DrawnCardTypes, not that of the map, and a type that isn't in
    // the pack gets no line.
    for (const RankedCardType type : DrawnCardTypes)
        if (const auto cards = content.find(type); cards != content.end())
            text += fmt::format("\n{} :{}", type == RankedCardType::Legends ? "Legend" : ToText(type), cards->second);
    ResuableUIContainer::Show<Orvel::UI::InfoPopupView>()->UpdateMessage(GetPackName(pack), text);
}
}

void RankedShopView::OnShow()
{
    const std::vector<CardCurrencyData>& packs = ShopTables::Get().packs;
    // Tiles are kept between visits. Their number is also the index of the next pack, so a later
    // OnShow adds tiles just for packs that have none yet.
    while (m_Tiles.size() < packs.size())
    {
        const CardCurrencyData& pack = packs[m_Tiles.size()];
        ShopItemView&           tile = *m_SampleItem.Get()->GetGameObject().Clone(m_Items.Get()).Get<ShopItemView>();
        m_Tiles.emplace_back(&tile);
        tile.GetGameObject().SetActive(true);
        // The callbacks hold their own copy of the pack, because they run long after this
        // reference has gone out of scope.
        tile.onPurchaseClickEvent = [this, pack](int, ItemPurchaseType type) { Buy(pack, type); };
        tile.onClickInfo          = [pack](int) { ShowComposition(pack.CardType); };
        int cards                 = 0;
        for (const auto& [type, count] : GetPackContent(pack.CardType))
            cards += count;
        tile.UpdateView(
            { .itemID            = static_cast<int>(pack.CardType),
              .itemValue         = GetPackName(pack.CardType),
              .note              = fmt::format("{} players", cards),
              .price             = { pack.CurrencyType, pack.InGameCurrencyValue },
              .realCurrencyValue = PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(pack.IAPName) });
        tile.GetPicture().ShowGoods("Pack" + ToText(pack.CardType), {});
    }
    // The table must hold at least one pack, since front() needs an element.
    m_Tiles.front().Get()->TakeFocus();
}

void RankedShopView::Buy(const CardCurrencyData& pack, ItemPurchaseType type)
{
    // Shared, because the callbacks below may run after Buy has returned. One fills the cards and
    // the other shows them.
    const auto cards = std::make_shared<RankedCards>();
    const auto show  = WhileAlive(*this, [this, cards, name = GetPackName(pack.CardType)] {
        GeneratedCardsView::Open(*GetStateMachine(), *cards, name);
    });
    if (type == ItemPurchaseType::InGame)
        return RankedIAPHelper::AskAndBuy(
            *GetStateMachine(), ToSmallLetters(GetTierName(pack.CardType)) + " card",
            { pack.CurrencyType, pack.InGameCurrencyValue },
            [cards, kind = pack.CardType](RankedUserModel& team) { *cards = GiveCards(team, DrawPack(kind)); }, show);
    // Here no cards are drawn. They come from TakeParkedGoods and must be stored before show()
    // reads them.
    RankedIAPHelper::RealCurrencyPurchase(pack.IAPName, {}, [cards, show] {
        *cards = TakeParkedGoods();
        show();
    });
}
