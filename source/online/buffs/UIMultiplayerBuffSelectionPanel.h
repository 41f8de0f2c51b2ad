#pragma once

#include "data/tables/GearTables.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <vector>

class Icon;
class Text;
class UIGenericButton;

// One buff in the list. The player can put it into a slot, or buy one more.
class UIMultiplayerBuffPrefabItem : public Component
{
    REFLECTED(UIMultiplayerBuffPrefabItem);

public:
    Listeners<MultiplayerBuffItemID> onEquip;

    void Init(const MultiplayerBuffItem& buff);
    void RefreshUIItemData(int available, bool isInSlot);  // `available` doesn't count those in slots

private:
    void OnPurchaseButtonClick();
    void RefreshItemOnPurchase();

    Handle<Icon>            m_ItemIcon;
    Handle<Text>            m_ItemHeading;
    Handle<Text>            m_ItemDesc;
    Handle<UIGenericButton> m_Button;

    const MultiplayerBuffItem* m_ItemData   = nullptr;  // points into the tables, which outlive every screen
    int                        m_Available  = 0;
    bool                       m_IsEquipped = false;
};

// The slots for buffs, beside the choice of a tour. The player takes these buffs into the match that is searched next.
class UIMultiplayerBuffSelectionPanel : public Component
{
    REFLECTED(UIMultiplayerBuffSelectionPanel);

public:
    void EquippeddSelectedBuff() const;
    bool IsMultiplayerBuffPanelActive() const;
    void OnClosePanelClick();
    void CloseList();

protected:
    void OnStart() override;

private:
    void OnClickBuffSlot(int slot);
    void SetBuffInSelectedSlot(MultiplayerBuffItemID buff);
    void ShowSlot(std::size_t slot);
    void FadeToNewBuff(std::size_t slot);
    void Refresh();
    int  GetBuffAvailableQuantity(MultiplayerBuffItemID buff) const;

    std::vector<Handle<GameObject>>                  m_BuffSlotItems;
    Handle<GameObject>                               m_BuffPurchasePanel;  // including the dark background
    std::vector<Handle<UIMultiplayerBuffPrefabItem>> m_BuffPurchaseItemList;

    MultiplyerBuffItemDataHolder       m_Table;
    std::vector<MultiplayerBuffItemID> m_Slots;
    int                                m_CurrentSelectedSlotNumber = -1;
};
