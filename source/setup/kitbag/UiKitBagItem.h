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

// An item in the kit bag's list. The player can equip it, or buy one more for its price or a video.
class UiKitBagItem : public Component
{
    REFLECTED(UiKitBagItem);

public:
    Listeners<KitBagItems> onEquip;  // None: taken off

    void Init(const KitBagItemData& item, std::string_view icon, bool isEquipped);

    Button* FindEquipButton() const;  // null if the player has none of it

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

    const KitBagItemData* m_Item       = nullptr;  // points into the tables, which outlive every screen
    bool                  m_IsEquipped = false;
};
