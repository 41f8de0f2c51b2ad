#pragma once

#include "data/tables/GearTables.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <vector>

class Icon;
class Text;
class UIGenericButton;

// One buff in the list: put it into the slot, or get one more.
class UIMultiplayerBuffPrefabItem : public Component
{
    REFLECTED(UIMultiplayerBuffPrefabItem);

public:
    Listeners<MultiplayerBuffItemID> onEquip;

    void Init(const MultiplayerBuffItem& buff);
    void RefreshUIItemData(int available, bool isInSlot);  // of those that are in no slot

private:
    void OnPurchaseButtonClick();
    void RefreshItemOnPurchase();

    Handle<Icon>            m_ItemIcon;
    Handle<Text>            m_ItemHeading;
    Handle<Text>            m_ItemDesc;
    Handle<UIGenericButton> m_Button;

    const MultiplayerBuffItem* m_ItemData   = nullptr;  // of the tables, which outlive every screen
    int                        m_Available  = 0;
    bool                       m_IsEquipped = false;
};

// The slots for buffs, beside the choice of a tour. What is in them when a match is looked for goes into it.
class UIMultiplayerBuffSelectionPanel : public Component
{
    REFLECTED(UIMultiplayerBuffSelectionPanel);

public:
    void EquippeddSelectedBuff() const;
    bool IsMultiplayerBuffPanelActive() const;
    void OnClosePanelClick();

protected:
    void OnStart() override;

private:
    void OnClickBuffSlot(int slot);
    void SetBuffInSelectedSlot(MultiplayerBuffItemID buff);
    void Refresh();
    int  GetBuffAvailableQuantity(MultiplayerBuffItemID buff) const;

    std::vector<Handle<GameObject>>                  m_BuffSlotItems;
    Handle<GameObject>                               m_BuffPurchasePanel;  // with the darkness behind it
    std::vector<Handle<UIMultiplayerBuffPrefabItem>> m_BuffPurchaseItemList;

    MultiplyerBuffItemDataHolder       m_Table;
    std::vector<MultiplayerBuffItemID> m_Slots;
    int                                m_CurrentSelectedSlotNumber = -1;
};
