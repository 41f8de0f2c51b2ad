#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <span>
#include <string>

class Button;
class Icon;
class Text;

// The looks of a button. Scene files and tables use the numbers.
enum class ButtonType {
    BLUE,  // ordinary action, coins
    GREEN,
    YELLOW,  // gems, money, gifts
    GRAY,    // disabled for now
    LIGHTBLUE,
};

// The button for all prices and actions: the part GenericButton of UI/Screens. Every Set... function sets its whole look.
class UIGenericButton : public Component
{
    REFLECTED(UIGenericButton);

public:
    void ResetUI();  // without a text, and enabled
    void UpdateButtonTypeUI(ButtonType type);

    void SetUIButtonType(const std::string& text, ButtonType type);
    void SetUIButtonType(const std::string& text, const ItemAttributes* price);
    void SetUIButtonType(const std::string& text, ItemType type, Wallet currency);

    void SetAdButton(const std::string& count, const std::string& label, ButtonType type);
    void SetGreenTickButton(const std::string& text, int count);  // always with the text for claimed rewards
    void SetFreePrizeButton(bool isLocked);
    void SetIconandCountButton(const std::string& text, Wallet currency, const std::string& value, ButtonType type);
    void SetUnlockButton(Wallet currency, int price);
    void SetRewardsButton(std::span<const ItemAttributes> rewards);  // with the icon of the one to aspire to
    void SetDefaultButtonAspiringIconButton(const std::string& text, ButtonType type);
    void SetEquipUpdateButton(const std::string& text, ButtonType type, bool isInteractable, int count);

    Button* GetButton() const;

protected:
    void OnCreate() override;

private:
    void SetLabel(const std::string& text);
    void SetInteractable(bool isInteractable);
    void ShowSide(std::string_view icon, const std::string& text = {});
    void ShowTick(int count);

    std::string m_Action;  // the letters of the last label

    Handle<Text>       m_ButtonText;
    Handle<GameObject> m_SidePanel;  // at the right end, with an icon and perhaps a number
    Handle<Icon>       m_SideIcon;
    Handle<Text>       m_SideText;
};
