#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string_view>

class Button;
class Icon;
class Text;
class UIGenericButton;
struct KitBagItemData;

// One piece of gear in the kit bag's list: equip it, or get one more for its price or for a video.
class UiKitBagItem : public Component
{
    REFLECTED(UiKitBagItem);

public:
    Listeners<KitBagItems> onEquip;  // None: taken off

    void Init(const KitBagItemData& item, std::string_view icon, bool isEquipped);

    Button* FindEquipButton() const;  // none while the player owns none of it

private:
    void Refresh();
    void OnEquip();
    void OnBuy();
    void OnWatch();
    void OnReceived();

    Handle<Icon>            m_Picture;
    Handle<Text>            m_Title;
    Handle<Text>            m_Description;
    Handle<Text>            m_Effects;
    Handle<UIGenericButton> m_Equip;
    Handle<UIGenericButton> m_Buy;
    Handle<UIGenericButton> m_Watch;

    const KitBagItemData* m_Item       = nullptr;  // of the tables, which outlive every screen
    bool                  m_IsEquipped = false;
};
