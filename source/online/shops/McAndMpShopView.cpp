/*
 * Sells packs of MC and MP for real money and exchanges MC for MP in fixed steps. The toggles
 * switch between the pages, and ShowPacks ties each tile to a store product. For the exchange,
 * ChangeAmount moves m_Steps and writes both amounts, and Collect computes price and gain from
 * that same number, so the texts and the deal agree.
 */
#include "online/shops/McAndMpShopView.h"

#include "data/ranked/RankedUserModel.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/ShopItemView.h"
#include "online/shops/ShopPicture.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(McAndMpShopView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_McItems);
    FIELD(m_MpItems);
    FIELD(m_Toggles);
    FIELD(m_Pages);
    FIELD(m_Rule);
    FIELD(m_McSpend);
    FIELD(m_MpGain);
    FIELD(m_Collect);
    METHOD(ChangeAmount);
    METHOD(Collect);
}

namespace
{
constexpr int McOfAStep = 100'000, MpOfAStep = 100;
constexpr int MostSteps = 10'000;  // more would exceed the range of int

// The light runs over the pack again.
void ShineIcon(const ShopItemView& pack)
{
    // Switching it off first makes it start over even if it is still active from an earlier press.
    GameObject& shine = *pack.GetGameObject().FindBelow("Shine");
    shine.SetActive(false);
    shine.SetActive(true);
}
}

void McAndMpShopView::OnInitialize()
{
    // Toggles and pages are paired by index, so m_Pages needs an entry for each toggle.
    for (std::size_t i = 0; i < m_Toggles.size(); ++i)
        m_Toggles[i].Get()->onChanged.Add(*this, [page = m_Pages[i]](bool isOn) { SetShown(page, isOn); });
}

void McAndMpShopView::OnShow()
{
    ShowPacks(m_McItems, ShopTables::Get().mc, MultiplayerCurrencyType::MC);
    ShowPacks(m_MpItems, ShopTables::Get().mp, MultiplayerCurrencyType::MP);
    m_Toggles.front().Get()->SetIsOn(true);
    SetWords(m_Rule, fmt::format("MC {} = MP {}", FormatAmount(McOfAStep), MpOfAStep));
    // A step of 0 only writes the texts. The amount chosen on an earlier visit is kept.
    ChangeAmount(0);
}

void McAndMpShopView::ShowPacks(const std::vector<Handle<ShopItemView>>& tiles, const std::vector<McMpIAPData>& packs,
                                MultiplayerCurrencyType currency)
{
    // Stops at the shorter list: packs without a tile aren't shown, and tiles without a pack stay
    // as they are.
    for (std::size_t i = 0; i < std::min(tiles.size(), packs.size()); ++i)
    {
        const McMpIAPData& pack   = packs[i];
        ShopItemView&      tile   = *tiles[i].Get();
        // Assigned, not added, so showing the screen again replaces the handler and a click
        // doesn't buy twice. The product name is copied because the click comes long after this
        // loop.
        tile.onPurchaseClickEvent = [&tile, product = pack.IAPName](int, ItemPurchaseType) {
            ShineIcon(tile);
            RankedIAPHelper::RealCurrencyPurchase(product, {}, [] { TakeParkedGoods(); });
        };
        tile.UpdateView(
            { .itemID            = pack.UID,
              .itemValue         = fmt::format("{} {}", FormatAmount(GetMoneyIn(pack.IAPName)), ToText(currency)),
              .realCurrencyValue = PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(pack.IAPName) });
        // Picture names start at 2: the first pack shows "Heap2".
        tile.GetPicture().ShowGoods(fmt::format("Heap{}", i + 2),
                                    { .type = ItemType::RankedMoney, .subType = ToText(currency) });
    }
}

void McAndMpShopView::ChangeAmount(int steps)
{
    // The two limits differ: going below one step is refused with a message, going above MostSteps
    // is cut silently. From 1, a step of -1 changes nothing; from 9,995, a step of 10 gives
    // 10,000, which is 1,000,000,000 MC and still fits an int.
    if (m_Steps + steps < 1)
        return GameManager::Instance()->showToastOnUiThread(
            fmt::format("{} is the minimum amount to exchange", FormatAmount(McOfAStep)), false);
    m_Steps = std::min(m_Steps + steps, MostSteps);
    SetWords(m_McSpend, FormatAmount(m_Steps * McOfAStep));
    SetWords(m_MpGain, FormatAmount(m_Steps * MpOfAStep));
}

void McAndMpShopView::Collect()
{
    // With m_Steps at 3, this takes 300,000 MC and adds 300 MP. m_Steps must stay unchanged until
    // the call is over, since the callback reads it again.
    const PurchaseStatus status =
        RankedIAPHelper::InGameCurrencyPurchase({ MultiplayerCurrencyType::MC, m_Steps * McOfAStep },
                                                [this](RankedUserModel& team) { team.mp += m_Steps * MpOfAStep; });
    // Both failures return before the reset below, so the player keeps the chosen amount.
    if (status == PurchaseStatus::NotAcceptable)
        return GameManager::Instance()->showToastOnUiThread("YOU DONT HAVE ENOUGH MC's To SPEND", false);
    if (status != PurchaseStatus::OK)
        return GameManager::Instance()->showToastOnUiThread("COULD NOT EXCHANGE AT THIS MOMENT PLEASE TRY AGAIN", false);
    PointerWatch::Get().OnMeaningChanged(*m_Collect.Get());  // a double tap exchanges once
    m_Steps = 1;
    ChangeAmount(0);
}
