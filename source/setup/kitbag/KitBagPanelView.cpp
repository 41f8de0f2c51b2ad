#include "setup/kitbag/KitBagPanelView.h"

#include "core/defines/MatchSettings.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "setup/kitbag/UiKitBagItem.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(KitBagPanelView)
{
    FIELD(m_Buffs);
    FIELD(m_BuffPanel);
    FIELD(m_BuffTitle);
    FIELD(m_BuffItems);
    METHOD(OpenSlot);
    METHOD(OnClosePanelClick);
}

namespace
{
struct KitBagSlot
{
    StoreBundleType type;
    const char*     name;
    const char*     icon;
    KitBagItems MatchSettings::* setting;
};
constexpr KitBagSlot KitBagSlots[KitBagPanelView::SlotCount] = {
    { StoreBundleType::Bats, "Bat", "bat", &MatchSettings::SelectedBat },
    { StoreBundleType::Balls, "Ball", "ball", &MatchSettings::SelectedBall },
    { StoreBundleType::Gloves, "Gloves", "glove", &MatchSettings::SelectedGlove },
    { StoreBundleType::Shoes, "Shoes", "shoe", &MatchSettings::SelectedShoe },
};

// The store counts the types from 1.
int GetGearType(std::size_t slot)
{
    return static_cast<int>(slot) + 1;
}
}

KitBagItems GetRandomBatForAI(const std::vector<AIBatKitBagItemProbability>& bats, int roll)
{
    int sum = 0;
    for (const AIBatKitBagItemProbability& bat : bats)
        if (sum += bat.probability; roll <= sum)
            return bat.KitBagItem;
    return KitBagItems::Bat_1;
}

void KitBagPanelView::OnStart()
{
    for (const Handle<UiKitBagItem>& row : m_BuffItems)
        row.Get()->onEquip.Add(this, &KitBagPanelView::Equip);
}

void KitBagPanelView::Refresh()
{
    SetShown(m_BuffPanel, false);
    EquipPreselected();
    RefreshToggleText();
}

void KitBagPanelView::EquipPreselected()
{
    for (std::size_t i = 0; i < m_Equipped.size(); ++i)
        if (const KitBagItems item = StoreTransactionHandler::GetKitbagSelectedItem(GetGearType(i));
            GameManager::Instance()->GetUserProfile().GetKitbagItemAvailableQuantity(item) > 0)
            m_Equipped[i] = item;
}

void KitBagPanelView::RefreshToggleText()
{
    for (std::size_t i = 0; i < m_Buffs.size(); ++i)
    {
        const GameObject&     slot = *m_Buffs[i].Get();
        const KitBagItemData* item = GameDataReader::Instance().GetKitBagItem(m_Equipped[i]);
        slot.FindBelow("Filled")->SetActive(item != nullptr);
        slot.FindBelow("Note")->Get<Text>()->SetText(item ? item->productName : "Empty");
    }
}

void KitBagPanelView::OpenSlot(int slot)
{
    m_OpenSlot             = slot;
    const KitBagSlot& kind = KitBagSlots[slot];
    AnalyticsEvent::Instance().OnBuffButtonClickQM(ToText(kind.type));

    SetWords(m_BuffTitle, kind.name);
    SetShown(m_BuffPanel, true);
    const std::vector<const KitBagItemData*> items = GameDataReader::Instance().GetKitBagItemsList(kind.type);
    for (std::size_t i = 0; i < m_BuffItems.size(); ++i)
    {
        UiKitBagItem& row = *m_BuffItems[i].Get();
        row.GetGameObject().SetActive(i < items.size());
        if (i < items.size())
            row.Init(*items[i], kind.icon, items[i]->productID == m_Equipped[static_cast<std::size_t>(slot)]);
    }
    if (Button* best = FindBestEquipButton())
        Ui::Get().focus.Set(best);
    onSlotOpened.Call();
}

void KitBagPanelView::Equip(KitBagItems item)
{
    const auto slot  = static_cast<std::size_t>(m_OpenSlot);
    m_Equipped[slot] = item;
    StoreTransactionHandler::ForgetKitbagSelectedItem(GetGearType(slot));
    RefreshToggleText();
    OnClosePanelClick();
    onEquipped.Call();
}

bool KitBagPanelView::IsBuffPanelActive() const
{
    return m_BuffPanel.Get()->GetIsActive();
}

void KitBagPanelView::OnClosePanelClick()
{
    SetShown(m_BuffPanel, false);
    Ui::Get().focus.Set(&GetSlotButton(m_OpenSlot));
}

Button& KitBagPanelView::GetSlotButton(int slot) const
{
    return *m_Buffs[static_cast<std::size_t>(slot)].Get()->Get<Button>();
}

// The list is sorted from the simplest item to the best, so this returns the last one that can be equipped.
Button* KitBagPanelView::FindBestEquipButton() const
{
    Button* best = nullptr;
    for (const UiKitBagItem* row : m_BuffPanel.Get()->GetAllBelow<UiKitBagItem>())
        if (Button* equip = row->FindEquipButton())
            best = equip;
    return best;
}

void KitBagPanelView::ConsumeEquippedBuff(MatchSettings& match, UserProfile& profile) const
{
    for (std::size_t i = 0; i < m_Equipped.size(); ++i)
    {
        match.*KitBagSlots[i].setting = m_Equipped[i];
        if (m_Equipped[i] != KitBagItems::None)
            profile.ConsumeKitbagItem(m_Equipped[i]);
    }
    match.AISelectedBat =
        GetRandomBatForAI(GameDataReader::Instance().GetGlobalData().listOfAIBats, Random::Other().Int(0, 100));
}
