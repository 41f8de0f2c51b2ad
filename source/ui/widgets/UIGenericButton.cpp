/*
 * Dresses one button for many purposes, with a label, a background and a side panel for an icon
 * and a number. Each public Set function begins, directly or through another one, with ResetUI,
 * which removes what the previous use has left, and then fills in what it needs. That order
 * matters: the reset whitens the label, hides the side panel and enables the button. Labels pass
 * through SetLabel, which also tells PointerWatch when the button gets another meaning.
 */
#include "ui/widgets/UIGenericButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "ui/widgets/CurrencyIcons.h"

REFLECT_ENUM(ButtonType, BLUE, GREEN, YELLOW, GRAY, LIGHTBLUE)

REFLECT(UIGenericButton)
{
    FIELD(m_ButtonText);
    FIELD(m_SidePanel);
    FIELD(m_SideIcon);
    FIELD(m_SideText);
}

namespace
{
// The looks are names for Image::SetLook: one for the button's face, one for the side panel.
struct ButtonPaint
{
    ButtonType  type;
    const char* look;
    const char* sideLook;
    Color       label;
};

constexpr std::array ButtonPaints{
    ButtonPaint{ ButtonType::BLUE, "ButtonBlue", "ButtonSide", { 1, 1, 1, 1 } },
    ButtonPaint{ ButtonType::GREEN, "ButtonGreen", "ButtonSide", { 1, 1, 1, 1 } },
    ButtonPaint{ ButtonType::YELLOW, "ButtonYellow", "ButtonSideYellow", { 0, 0, 0, 1 } },
    ButtonPaint{ ButtonType::GRAY, "ButtonGray", "ButtonSideGray", { 128 / 255.0f, 128 / 255.0f, 128 / 255.0f, 1 } },
    ButtonPaint{ ButtonType::LIGHTBLUE, "ButtonLight", "ButtonSide", { 1, 1, 1, 1 } },
};

constexpr Color PlainWhite{ 1, 1, 1, 1 };
}

// A label assigned in the scene has priority; only without one is a Text below the button used.
void UIGenericButton::OnCreate()
{
    if (!m_ButtonText)
        m_ButtonText = GetGameObject().GetBelow<Text>(true);
}

Button* UIGenericButton::GetButton() const
{
    return GetComponent<Button>();
}

void UIGenericButton::ResetUI()
{
    // The empty label leaves m_Action as it is. Setting the former label again after the reset is
    // therefore not reported as a new meaning.
    SetLabel("");
    SetInteractable(true);
    // Only its own parts become white: the hand of a guide may hang on it.
    if (Image* face = GetComponent<Image>())
        face->SetColor(PlainWhite);
    if (Text* label = m_ButtonText.Get())
        label->SetColor(PlainWhite);
    GameObject* side = m_SidePanel.Get();
    if (!side)
        return;
    side->SetActive(false);
    for (Graphic* graphic : side->GetAllBelow<Graphic>(true))
        graphic->SetColor(PlainWhite);
}

// Changes looks and the label's colour only. GRAY doesn't disable the button; SetFreePrizeButton
// does that separately. A type without a row in the table changes nothing.
void UIGenericButton::UpdateButtonTypeUI(ButtonType type)
{
    const auto paint = std::ranges::find(ButtonPaints, type, &ButtonPaint::type);
    if (paint == ButtonPaints.end())
        return;
    if (Image* face = GetComponent<Image>())
        face->SetLook(paint->look);
    if (Text* label = m_ButtonText.Get())
        label->SetColor(paint->label);
    if (Image* side = m_SidePanel ? m_SidePanel.Get()->Get<Image>() : nullptr)
        side->SetLook(paint->sideLook);
}

void UIGenericButton::SetUIButtonType(const std::string& text, ButtonType type)
{
    ResetUI();
    SetLabel(text);
    UpdateButtonTypeUI(type);
}

// Without a price the button stays as the reset leaves it: enabled, white and without a label. A
// subType that names no Wallet counts as coins; for IAP this has no effect, because the currency
// isn't looked at there.
void UIGenericButton::SetUIButtonType(const std::string& text, const ItemAttributes* price)
{
    ResetUI();
    if (price)
        SetUIButtonType(text, price->type, FromText<Wallet>(price->subType).value_or(Wallet::Coins));
}

// Item types other than IAP and Wallet end after the reset, so not even the text is shown.
void UIGenericButton::SetUIButtonType(const std::string& text, ItemType type, Wallet currency)
{
    ResetUI();
    if (type != ItemType::IAP && type != ItemType::Wallet)
        return;

    SetLabel(text);
    if (type == ItemType::Wallet)
        ShowSide(GetCurrencyIcon(currency));
    // Anything paid with real money or gems is yellow; every other currency gives blue.
    UpdateButtonTypeUI(type == ItemType::IAP || currency == Wallet::Gems ? ButtonType::YELLOW : ButtonType::BLUE);
}

void UIGenericButton::SetAdButton(const std::string& count, const std::string& label, ButtonType type)
{
    ResetUI();
    // A given label wins. Without one, the count "3" gives "WATCH ADS" and an empty count "WATCH
    // AD".
    SetLabel(!label.empty() ? label : count.empty() ? "WATCH AD" : "WATCH ADS");
    ShowSide("video", count);
    UpdateButtonTypeUI(type);
}

void UIGenericButton::SetGreenTickButton(const std::string& /*text*/, int count)
{
    ResetUI();
    SetLabel("CLAIMED");
    SetInteractable(false);
    ShowTick(count);
    UpdateButtonTypeUI(ButtonType::BLUE);
}

void UIGenericButton::SetFreePrizeButton(bool isLocked)
{
    ResetUI();
    SetLabel("FREE");
    // Needed beside the gray paint below, since the reset has just enabled the button.
    SetInteractable(!isLocked);
    ShowSide("gift");
    UpdateButtonTypeUI(isLocked ? ButtonType::GRAY : ButtonType::YELLOW);
}

void UIGenericButton::SetIconandCountButton(const std::string& text, Wallet currency, const std::string& value, ButtonType type)
{
    ResetUI();
    SetLabel(text);
    ShowSide(GetCurrencyIcon(currency), value);
    UpdateButtonTypeUI(type);
}

void UIGenericButton::SetUnlockButton(Wallet currency, int price)
{
    SetIconandCountButton("Unlock", currency, FormatAmount(price),
                          currency == Wallet::Gems ? ButtonType::YELLOW : ButtonType::BLUE);
}

// Only the first aspirational reward counts. If it isn't a Wallet item, the side panel stays
// hidden, even if a later one would have an icon. The icon has to follow SetUIButtonType, whose
// reset hides the panel.
void UIGenericButton::SetRewardsButton(std::span<const ItemAttributes> rewards)
{
    SetUIButtonType("REWARDS", ButtonType::LIGHTBLUE);
    const auto best = std::ranges::find(rewards, true, &ItemAttributes::isAspirational);
    if (best != rewards.end() && best->type == ItemType::Wallet)
        ShowSide(GetCurrencyIcon(FromText<Wallet>(best->subType).value_or(Wallet::Coins)));
}

void UIGenericButton::SetDefaultButtonAspiringIconButton(const std::string& text, ButtonType type)
{
    ResetUI();
    SetLabel(text);
    ShowSide(GetCurrencyIcon(Wallet::VQTCoins));
    UpdateButtonTypeUI(type);
}

void UIGenericButton::SetEquipUpdateButton(const std::string& text, ButtonType type, bool isInteractable, int count)
{
    ResetUI();
    SetLabel(text);
    SetInteractable(isInteractable);
    ShowTick(count);
    UpdateButtonTypeUI(type);
}

void UIGenericButton::SetLabel(const std::string& text)
{
    if (Text* label = m_ButtonText.Get())
        label->SetText(text);

    // "Unlock" becomes "Play", for example. Numbers may count down without changing what the button does.
    std::string action = text;
    // Drops ASCII characters that aren't letters: "Wait 12" and "Wait 11" both become "Wait".
    // Bytes above 0x7f stay, so letters of other alphabets in UTF-8 count as well. The unsigned
    // type keeps the argument in the range that isalpha accepts.
    std::erase_if(action, [](unsigned char byte) { return byte <= 0x7f && !std::isalpha(byte); });
    // A label without letters, such as "5", doesn't replace the stored action: going from "Play"
    // to "5" and back to "Play" reports nothing.
    if (action.empty() || action == m_Action)
        return;
    m_Action = std::move(action);
    if (Button* button = GetButton())
        PointerWatch::Get().OnMeaningChanged(*button);
}

void UIGenericButton::SetInteractable(bool isInteractable)
{
    if (Button* button = GetButton())
        button->SetIsInteractable(isInteractable);
}

void UIGenericButton::ShowSide(std::string_view icon, const std::string& text)
{
    if (GameObject* side = m_SidePanel.Get())
        side->SetActive(true);
    if (Icon* sign = m_SideIcon.Get())
        sign->SetIcon(icon);
    if (Text* number = m_SideText.Get())
    {
        number->SetText(text);
        // ResetUI doesn't clear the number, so an empty text must hide the one from an earlier
        // use.
        number->GetGameObject().SetActive(!text.empty());
    }
}

// Zero and negative counts show the tick alone; from 1 on the number stands beside it.
void UIGenericButton::ShowTick(int count)
{
    ShowSide("check", count >= 1 ? std::to_string(count) : "");
}
