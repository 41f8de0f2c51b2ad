#pragma once

#include "core/defines/KitBagItems.h"
#include "data/tables/GlobalTables.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <array>
#include <vector>

class Button;
class GameObject;
class Text;
class UiKitBagItem;
struct MatchSettings;
struct UserProfile;

// The gear for one match: slots for bat, ball, gloves and shoes, and a list of the items that fit the selected slot.
class KitBagPanelView : public Component
{
    REFLECTED(KitBagPanelView);

public:
    static constexpr int SlotCount = 4;

    Listeners<> onSlotOpened;
    Listeners<> onEquipped;

    // For each time that the screen is shown: the player may have bought a kit in the store.
    void Refresh();

    // Writes the gear into the settings of the match, and draws a bat for the computer. One of each item is taken from the
    // inventory; the caller saves.
    void ConsumeEquippedBuff(MatchSettings& match, UserProfile& profile) const;

    bool IsBuffPanelActive() const;
    void OnClosePanelClick();

    Button& GetSlotButton(int slot) const;
    Button* FindBestEquipButton() const;  // in the open list

protected:
    void OnStart() override;

private:
    void EquipPreselected();  // the last kit from the store, unless its items were taken out or used up
    void OpenSlot(int slot);
    void Equip(KitBagItems item);
    void RefreshToggleText();

    std::vector<Handle<GameObject>>   m_Buffs;  // the slots
    Handle<GameObject>                m_BuffPanel;
    Handle<Text>                      m_BuffTitle;
    std::vector<Handle<UiKitBagItem>> m_BuffItems;

    std::array<KitBagItems, SlotCount> m_Equipped{};
    int                                m_OpenSlot = 0;
};

// `roll` runs from 0 to 99.
KitBagItems GetRandomBatForAI(const std::vector<AIBatKitBagItemProbability>& bats, int roll);
