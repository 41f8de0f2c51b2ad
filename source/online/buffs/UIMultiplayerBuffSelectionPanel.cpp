#include "online/buffs/UIMultiplayerBuffSelectionPanel.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/ItemAttributes.h"
#include "core/events/Toasts.h"
#include "data/ranked/RankedPlayerDatum.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "online/buffs/BuffLooks.h"
#include "online/buffs/MatchBuffs.h"
#include "online/ranked/RankedEleven.h"
#include "setup/options/Costs.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(UIMultiplayerBuffPrefabItem)
{
    FIELD(m_ItemIcon);
    FIELD(m_ItemHeading);
    FIELD(m_ItemDesc);
    FIELD(m_Button);
    METHOD(OnPurchaseButtonClick);
}

REFLECT(UIMultiplayerBuffSelectionPanel)
{
    FIELD(m_BuffSlotItems);
    FIELD(m_BuffPurchasePanel);
    FIELD(m_BuffPurchaseItemList);
    METHOD(OnClickBuffSlot);
    METHOD(OnClosePanelClick);
}

namespace
{
constexpr const char* NoFastBowler = "Your team has no fast bowler for this ball.";

bool GetCanBeBowled(MultiplayerBuffItemID buff)
{
    return !GetNeedsFastBowler(buff) ||
           std::ranges::any_of(GetSelectedSquad(MatchBuffs::Instance().team), [](const RankedPlayerDatum* card) {
               return card->BowlingAIType != Defines::BowlingAIType::kNone && card->WicketkeeperPriority <= 0 &&
                      !card->GetIsSpinner();
           });
}
}

void UIMultiplayerBuffPrefabItem::Init(const MultiplayerBuffItem& buff)
{
    m_ItemData = &buff;
    m_ItemIcon.Get()->SetIcon(GetBuffIcon(buff.productID));
    SetWords(m_ItemHeading, buff.productName);
    SetWords(m_ItemDesc, buff.productDesc);
}

void UIMultiplayerBuffPrefabItem::RefreshUIItemData(int available, bool isInSlot)
{
    UIGenericButton& button = *m_Button.Get();
    m_Available             = available;
    m_IsEquipped            = isInSlot;
    if (isInSlot)
        button.SetEquipUpdateButton("EQUIPPED", ButtonType::GREEN, false, 0);
    else if (available > 0)
        button.SetEquipUpdateButton("EQUIP", ButtonType::LIGHTBLUE, true, available);
    else if (m_ItemData->purchaseCost.type == ItemType::Ads)
        button.SetAdButton("", "WATCH AD", ButtonType::YELLOW);
    else
        button.SetUIButtonType(FormatAmount(m_ItemData->purchaseCost.value), &m_ItemData->purchaseCost);
}

void UIMultiplayerBuffPrefabItem::OnPurchaseButtonClick()
{
    if (m_IsEquipped)
        return;
    if (!GetCanBeBowled(m_ItemData->productID))
        return Toasts::Raise(NoFastBowler);
    if (m_Available > 0)
        return onEquip.Call(m_ItemData->productID);
    PurchaseManager& store = PurchaseManager::Instance();
    if (m_ItemData->purchaseCost.type == ItemType::Ads)
        AskForVideo(*this, ToText(AdPlacement::MP_Buff), [this] {
            const ItemAttributes buff{ .type    = ItemType::MultiPlayerBuff,
                                       .subType = ToText(m_ItemData->productID),
                                       .value   = 1 };
            AnalyticsEvent::Instance().OnBuffEquippedRewardAdv(ToText(AdPlacement::MP_Buff), { buff });
            PurchaseManager::Instance().AddItemToInventory(buff);
            RefreshItemOnPurchase();
        });
    else if (store.BuyWithWallet(*store.GetStoreBundleItem(ToText(m_ItemData->productID)), false).empty())
        OfferMissingCurrency(m_ItemData->purchaseCost);
    else
        RefreshItemOnPurchase();
}

void UIMultiplayerBuffPrefabItem::RefreshItemOnPurchase()
{
    RefreshUIItemData(m_Available + 1, false);
}

void UIMultiplayerBuffSelectionPanel::OnStart()
{
    if (!LoadTable("Data/MultiplayerBuffItemData", m_Table))
        return;
    const std::vector<MultiplayerBuffItem>& buffs = m_Table.multiplayerBuffItemsData;
    m_Slots.resize(std::min(m_BuffSlotItems.size(), static_cast<std::size_t>(m_Table.NoOfBuffSlots)));
    for (std::size_t i = 0; i < m_BuffSlotItems.size(); ++i)
        m_BuffSlotItems[i].Get()->SetActive(i < m_Slots.size());
    for (std::size_t i = 0; i < m_BuffPurchaseItemList.size(); ++i)
    {
        UIMultiplayerBuffPrefabItem& item = *m_BuffPurchaseItemList[i].Get();
        item.GetGameObject().SetActive(i < buffs.size());
        if (i < buffs.size())
            item.Init(buffs[i]);
        item.onEquip.Add(this, &UIMultiplayerBuffSelectionPanel::SetBuffInSelectedSlot);
    }
    Refresh();
}

void UIMultiplayerBuffSelectionPanel::OnClickBuffSlot(int slot)
{
    m_CurrentSelectedSlotNumber = slot;
    SetShown(m_BuffPurchasePanel, true);
    Refresh();
}

void UIMultiplayerBuffSelectionPanel::OnClosePanelClick()
{
    if (m_CurrentSelectedSlotNumber >= 0)
        Ui::Get().focus.Set(m_BuffSlotItems[static_cast<std::size_t>(m_CurrentSelectedSlotNumber)].Get()->Get<Button>());
    CloseList();
}

void UIMultiplayerBuffSelectionPanel::CloseList()
{
    SetShown(m_BuffPurchasePanel, false);
    m_CurrentSelectedSlotNumber = -1;
}

bool UIMultiplayerBuffSelectionPanel::IsMultiplayerBuffPanelActive() const
{
    return m_BuffPurchasePanel.Get()->GetIsActive();
}

void UIMultiplayerBuffSelectionPanel::SetBuffInSelectedSlot(MultiplayerBuffItemID buff)
{
    const auto slot = static_cast<std::size_t>(m_CurrentSelectedSlotNumber);
    if (std::exchange(m_Slots[slot], buff) != buff)
        FadeToNewBuff(slot);
    OnClosePanelClick();
}

int UIMultiplayerBuffSelectionPanel::GetBuffAvailableQuantity(MultiplayerBuffItemID buff) const
{
    return GameManager::Instance()->GetUserProfile().GetMultiplayerBuffItemAvailableQuantity(buff) -
           static_cast<int>(std::ranges::count(m_Slots, buff));
}

void UIMultiplayerBuffSelectionPanel::ShowSlot(std::size_t slot)
{
    const GameObject&          look = *m_BuffSlotItems[slot].Get();
    const MultiplayerBuffItem* buff = GameDataReader::Instance().GetMultipleyrBuffItem(m_Slots[slot]);
    look.FindBelow("BuffImage")->Get<Icon>()->SetIcon(GetBuffIcon(m_Slots[slot]));
    look.FindBelow("BuffName")->Get<Text>()->SetText(buff ? buff->productName : "NONE");
}

void UIMultiplayerBuffSelectionPanel::FadeToNewBuff(std::size_t slot)
{
    constexpr float Seconds = 0.5f, Faintest = 0.1f, ChangesBelow = 0.35f;

    Icon&      icon = *m_BuffSlotItems[slot].Get()->FindBelow("BuffImage")->Get<Icon>();
    const auto fade = [this, slot, &icon](float goal, std::function<void()> onEnd) {
        Tweens::Get().Start([&icon] { return icon.GetColor().alpha; }, goal, Seconds,
                            [this, slot, &icon](float alpha) {
                                icon.SetColor({ 1, 1, 1, alpha });
                                if (alpha <= ChangesBelow)
                                    ShowSlot(slot);
                            },
                            { .target = &icon, .onEnd = std::move(onEnd) });
    };
    fade(Faintest, [fade] { fade(1, {}); });
}

void UIMultiplayerBuffSelectionPanel::Refresh()
{
    for (std::size_t i = 0; i < m_Slots.size(); ++i)
        ShowSlot(i);
    const std::vector<MultiplayerBuffItem>& buffs  = m_Table.multiplayerBuffItemsData;
    const MultiplayerBuffItemID             chosen = m_CurrentSelectedSlotNumber < 0
                                                         ? MultiplayerBuffItemID::None
                                                         : m_Slots[static_cast<std::size_t>(m_CurrentSelectedSlotNumber)];
    for (std::size_t i = 0; i < std::min(buffs.size(), m_BuffPurchaseItemList.size()); ++i)
        m_BuffPurchaseItemList[i].Get()->RefreshUIItemData(GetBuffAvailableQuantity(buffs[i].productID),
                                                           buffs[i].productID == chosen);
}

void UIMultiplayerBuffSelectionPanel::EquippeddSelectedBuff() const
{
    MatchBuffs::List buffs = m_Slots;
    std::erase(buffs, MultiplayerBuffItemID::None);
    // The team may have changed since.
    if (std::erase_if(buffs, [](MultiplayerBuffItemID buff) { return !GetCanBeBowled(buff); }) > 0)
        Toasts::Raise(NoFastBowler);
    MatchBuffs::Instance().SetEquipped(std::move(buffs));
}
