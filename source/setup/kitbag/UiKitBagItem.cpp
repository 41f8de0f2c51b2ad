/*
 * Fills one entry of the kit bag's list from a row of the item table and keeps its buttons in step
 * with the inventory. Init must run before anything else, because the other methods read m_Item.
 * An entry shows either the equip button or the two ways to get the item, depending on the owned
 * quantity. Buying and watching a video both end in OnReceived; equipping is only reported through
 * onEquip, and the listener does the rest.
 */
#include "setup/kitbag/UiKitBagItem.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/ItemAttributes.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "setup/options/Costs.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(UiKitBagItem)
{
    FIELD(m_Picture);
    FIELD(m_Title);
    FIELD(m_Description);
    FIELD(m_Effects);
    FIELD(m_Equip);
    FIELD(m_Buy);
    FIELD(m_Watch);
    METHOD(OnEquip);
    METHOD(OnBuy);
    METHOD(OnWatch);
}

namespace
{
// Translates each effect separately, because the table decides which ones are combined.
std::string DescribeGearEffects(const KitBagItemAttributesValues& gear)
{
    constexpr int ThousandthsInAPercent = 10;

    // All amounts but the angle are stored in thousandths and lose their fraction here: 125
    // becomes "+12%", while 9 becomes 0 and is left out below. The angle is shown as it is.
    const std::pair<const char*, int> effects[] = {
        { "Power +{}%", gear.ShotPower / ThousandthsInAPercent },
        { "Timing +{}%", gear.BatTiming / ThousandthsInAPercent },
        { "Swing +{}%", gear.Swing / ThousandthsInAPercent },
        { "Spin +{}%", gear.Spin / ThousandthsInAPercent },
        { "Aim within {} degrees", gear.SwipeAngleDeviation },
        { "Running +{}%", gear.RBWSpeedIncrement / ThousandthsInAPercent },
    };
    std::string words;
    for (const auto& [text, amount] : effects)
        if (amount > 0)
            words += Language::Get().TranslateWords(fmt::format(fmt::runtime(text), amount)) + "   ";
    return words;
}

int CountOwnedGear(const KitBagItemData& item)
{
    return GameManager::Instance()->GetUserProfile().GetKitbagItemAvailableQuantity(item.productID);
}
}

void UiKitBagItem::Init(const KitBagItemData& item, std::string_view icon, bool isEquipped)
{
    m_Item       = &item;
    // Changes only here, so the entry needs another Init after the gear has changed; Refresh alone
    // would keep the old label.
    m_IsEquipped = isEquipped;
    m_Picture.Get()->SetIcon(icon);
    SetWords(m_Title, item.productTitle);
    SetWords(m_Description, item.productDesc);
    SetWords(m_Effects, DescribeGearEffects(item.itemData));
    Refresh();
}

void UiKitBagItem::Refresh()
{
    const int owned = CountOwnedGear(*m_Item);
    // Reads the quantity from the profile at each call, so an item that was just received switches
    // the buttons without a new Init.
    m_Equip.Get()->GetGameObject().SetActive(owned > 0);
    m_Buy.Get()->GetGameObject().SetActive(owned == 0);
    m_Watch.Get()->GetGameObject().SetActive(owned == 0);

    m_Equip.Get()->SetEquipUpdateButton(m_IsEquipped ? "Remove" : "Equip",
                                        m_IsEquipped ? ButtonType::LIGHTBLUE : ButtonType::GREEN, true, owned);
    m_Buy.Get()->SetUIButtonType(FormatAmount(m_Item->purchaseCost.value), &m_Item->purchaseCost);
    m_Watch.Get()->SetAdButton("", "Free", ButtonType::LIGHTBLUE);
}

Button* UiKitBagItem::FindEquipButton() const
{
    return CountOwnedGear(*m_Item) > 0 ? m_Equip.Get()->GetButton() : nullptr;
}

void UiKitBagItem::OnEquip()
{
    // The same button puts on and takes off: for an item in use it sends None instead of the
    // product ID.
    onEquip.Call(m_IsEquipped ? KitBagItems::None : m_Item->productID);
}

void UiKitBagItem::OnBuy()
{
    PurchaseManager& store = PurchaseManager::Instance();
    // An empty result means that nothing was bought. The product needs a bundle in the store,
    // because the pointer is used directly.
    if (store.BuyWithWallet(*store.GetStoreBundleItem(ToText(m_Item->productID)), false).empty())
        return OfferMissingCurrency(m_Item->purchaseCost);
    OnReceived();
}

void UiKitBagItem::OnWatch()
{
    AskForVideo(*this, ToText(AdPlacement::QM_Buff), [this] {
        // The event and the inventory get the same single item, so what is reported is what the
        // player receives.
        const ItemAttributes gear{ .type = ItemType::SinglePlayerBuff, .subType = ToText(m_Item->productID), .value = 1 };
        AnalyticsEvent::Instance().OnBuffEquippedRewardAdv(ToText(AdPlacement::QM_Buff), { gear });
        PurchaseManager::Instance().AddItemToInventory(gear);
        OnReceived();
    });
}

void UiKitBagItem::OnReceived()
{
    Refresh();
    // Refresh has just hidden the button that was pressed, so the focus moves to the equip button
    // that replaced it.
    Ui::Get().focus.Set(FindEquipButton());
}
