#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>

class Button;
class Icon;
class Text;

// How a button is painted. Scene files and tables have the numbers.
enum class ButtonType {
    BLUE,  // ordinary action, coins
    GREEN,
    YELLOW,  // gems, money, gifts
    GRAY,    // not now
    LIGHTBLUE,
};

// The price and action button of the whole game: the part GenericButton of UI/Screens. Every Set... paints it anew.
class UIGenericButton : public Component
{
    REFLECTED(UIGenericButton);

public:
    void ResetUI();  // an empty one that can be pressed
    void UpdateButtonTypeUI(ButtonType type);

    void SetUIButtonType(const std::string& text, ButtonType type);
    void SetUIButtonType(const std::string& text, const ItemAttributes* price);
    void SetUIButtonType(const std::string& text, ItemType type, Wallet currency);

    void SetAdButton(const std::string& count, const std::string& label, ButtonType type);
    void SetGreenTickButton(const std::string& text, int count);  // always says that it was claimed
    void SetFreePrizeButton(bool isLocked);
    void SetIconandCountButton(const std::string& text, Wallet currency, const std::string& value, ButtonType type);
    void SetUnlockButton(Wallet currency, int price);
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

    Handle<Text>       m_ButtonText;
    Handle<GameObject> m_SidePanel;  // at its right end, with a sign and perhaps a number
    Handle<Icon>       m_SideIcon;
    Handle<Text>       m_SideText;
};
