/*
 * Fills a shop tile from a ShopItemUIData and reports clicks to callbacks that its owner sets.
 * UpdateView stores the item's number, which the handlers later send along, so it has to run
 * before the tile is used. A click first chooses the tile through its toggle, if it has one, and
 * then calls the owner. The tile keeps neither price nor state of the item, so a change shows up
 * only after another UpdateView.
 */
#include "online/shops/ShopItemView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "online/shops/ShopPicture.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"

#include <fmt/format.h>

REFLECT(ShopItemView)
{
    OPTIONAL_FIELD(m_Toggle);
    FIELD(m_Picture);
    FIELD(m_ItemValue);
    OPTIONAL_FIELD(m_Note);
    OPTIONAL_FIELD(m_OriginalPrice);
    FIELD(m_Discount);
    FIELD(m_DiscountText);
    OPTIONAL_FIELD(m_Info);
    FIELD(m_BuyInGame);
    FIELD(m_BuyForMoney);
    FIELD(m_Select);
    METHOD(OnClickBuyWithInGameCurrency);
    METHOD(OnClickBuyRealCurrency);
    METHOD(OnClickSelectItem);
    METHOD(OnClickInfoButton);
}

void ShopItemView::OnCreate()
{
    if (Toggle* toggle = m_Toggle.Get())
        toggle->onChanged.Add(*this, [this](bool isOn) {
            // Being switched off isn't reported. The preview callback is optional, while the
            // callbacks of the buttons are called without a test and must be set before a press.
            if (isOn && onPreviewItem)
                onPreviewItem(m_ItemID);
        });
}

void ShopItemView::UpdateView(const ShopItemUIData& data)
{
    using enum ShopItemDataType;
    m_ItemID = data.itemID;
    SetWords(m_ItemValue, data.itemValue);
    SetWords(m_Note, data.note);
    SetWords(m_OriginalPrice, data.originalPrice);
    SetShown(m_Discount, data.discountValue > 0);
    SetWords(m_DiscountText, fmt::format("{}%", data.discountValue));

    // A hidden button keeps its former label and colour, so empty prices needn't give a sensible
    // text.
    const auto show = [](const Handle<UIGenericButton>& button, bool isShown, const std::string& label, ButtonType type) {
        button.Get()->GetGameObject().SetActive(isShown);
        if (isShown)
            button.Get()->SetUIButtonType(label, type);
    };
    // An item for sale can show both buy buttons, one for each way to pay. An owned item shows
    // just the select button.
    const bool isForSale = data.type == NYB;
    const bool isInGame =
        data.price.currency == MultiplayerCurrencyType::MP || data.price.currency == MultiplayerCurrencyType::MC;
    // The currency must be MP or MC and the price above 0. The label puts the currency before the
    // amount.
    show(m_BuyInGame, isForSale && isInGame && data.price.amount > 0,
         fmt::format("{}s {}", ToText(data.price.currency), FormatAmount(data.price.amount)), ButtonType::BLUE);
    show(m_BuyForMoney, isForSale && !data.realCurrencyValue.empty(), data.realCurrencyValue, ButtonType::YELLOW);
    show(m_Select, !isForSale, data.type == isSelected ? "SELECTED" : "SELECT",
         data.type == isSelected ? ButtonType::GRAY : ButtonType::GREEN);
    // An owned item can be selected, but the one in use can't be selected again. For an item on
    // sale the button is hidden, so its state doesn't matter.
    if (!isForSale)
        m_Select.Get()->GetButton()->SetIsInteractable(data.type == bought);

    // Named after the item, so that scripts find it even if the order changes
    m_BuyInGame.Get()->GetGameObject().SetName(fmt::format("Buy{}", data.itemID));
    m_BuyForMoney.Get()->GetGameObject().SetName(fmt::format("Pay{}", data.itemID));
    m_Select.Get()->GetGameObject().SetName(fmt::format("Select{}", data.itemID));
}

void ShopItemView::Choose()
{
    if (Toggle* toggle = m_Toggle.Get())
        toggle->SetIsOn(true);
}

void ShopItemView::TakeFocus()
{
    // The first button that is visible and can be pressed gets the focus. For an item in use none
    // qualifies, so the toggle gets it, and without a toggle the focus stays where it was.
    for (const Handle<UIGenericButton>& button : { m_BuyInGame, m_BuyForMoney, m_Select })
        if (button.Get()->GetGameObject().GetIsActive() && button.Get()->GetButton()->GetIsInteractable())
            return Ui::Get().focus.Set(button.Get()->GetButton());
    if (Toggle* toggle = m_Toggle.Get())
        Ui::Get().focus.Set(toggle);
}

void ShopItemView::OnClickBuyWithInGameCurrency()
{
    // Chosen before the purchase is reported, so that the toggle already marks this item when the
    // owner reacts.
    Choose();
    onPurchaseClickEvent(m_ItemID, ItemPurchaseType::InGame);
}

void ShopItemView::OnClickBuyRealCurrency()
{
    Choose();
    onPurchaseClickEvent(m_ItemID, ItemPurchaseType::RealCurrency);
}

void ShopItemView::OnClickSelectItem()
{
    Choose();
    onUpdateSelection(m_ItemID);
}

void ShopItemView::OnClickInfoButton()
{
    Choose();
    onClickInfo(m_ItemID);
}
