/*
 * Runs a popup from its reveal to its destruction. Show fills in the texts, the handler and the
 * buttons; a press or the back key goes through ButtonClick to the handler, or closes the dialog
 * if there is none. Hide takes the dialog off the screen manager and starts the closing animation,
 * and OnHideAnimationFinish then calls the callback and destroys the object.
 */
#include "ui/kv/UiDialog.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "ui/framework/AnimatableUIComponentController.h"
#include "ui/framework/AnimationFields.h"
#include "ui/kv/UiScreenManager.h"

REFLECT(kv::UiDialog)
{
    Base<kv::UiScreen>();
    ANIMATION_FIELDS;
    FIELD(m_TextTitle);
    FIELD(m_TextBody);
    FIELD(m_LoadingBar);
    FIELD(m_Buttons);
    METHOD(ButtonClick);
}

namespace kv
{
namespace
{
void SetWords(const Handle<Text>& label, std::string_view text, bool localize)
{
    // Labels are optional: a dialog without one ignores the text.
    if (Text* words = label.Get(); words && localize)
        words->SetTerm(text);
    else if (words)
        words->SetPlainText(text);
}
}

void UiDialog::OnEnable()
{
    UiScreen::OnEnable();
    AnimatableUIComponentController::Reveal(*this);
}

void UiDialog::Show(std::string_view title, std::string_view message, Type type, ButtonPress onPress)
{
    SetTitleText(title);
    SetBodyText(message);
    SetOnPress(std::move(onPress));
    // OK appears for every type but YesNo, and Cancel joins it only for OkCancel. YesNo shows just
    // its own two buttons.
    ShowButton(BTN_OK, type != Type::YesNo);
    ShowButton(BTN_CANCEL, type == Type::OkCancel);
    ShowButton(BTN_YES, type == Type::YesNo);
    ShowButton(BTN_NO, type == Type::YesNo);
}

void UiDialog::Hide(std::function<void()> onHidden)
{
    // The handler is dropped at once, so a press during the closing animation no longer reaches
    // it.
    m_OnPress = nullptr;
    // A later Hide without a callback keeps the one given before.
    if (onHidden)
        m_OnHidden = std::move(onHidden);
    UiScreenManager::Instance().RemoveScreen(*this);
    AnimatableUIComponentController::Conceal(*this);
}

// The buttons can be pressed once they have stopped.
void UiDialog::OnRevealAnimationStart()
{
    GetComponent<OpacityGroup>()->SetTakesInput(false);
}

// Keys and gamepads start on the last answer, which is the harmless one.
void UiDialog::OnRevealAnimationFinish()
{
    if (const std::vector<Button*> buttons = GetGameObject().GetAllBelow<Button>(); !buttons.empty())
        Ui::Get().focus.Set(buttons.back());
}

void UiDialog::OnHideAnimationFinish()
{
    // Called before Destroy, while the dialog and this stored function still exist.
    if (m_OnHidden)
        m_OnHidden();
    GetGameObject().Destroy();
}

void UiDialog::ButtonClick(int button)
{
    // Calls a copy, because the handler may hide the dialog, which deletes the original.
    if (const ButtonPress onPress = m_OnPress)
        onPress(button);
    else if (button != BTN_BACK)
        Hide();
}

void UiDialog::OnBack()
{
    LoggerUtil::Log("====== Setting current screen button click to -1 " + GetGameObject().GetName());
    // Without a handler this does nothing for BTN_BACK, so m_HideOnBack alone decides whether the
    // dialog closes.
    ButtonClick(BTN_BACK);
    if (m_HideOnBack)
        Hide();
}

void UiDialog::SetTitleText(std::string_view text, bool localize)
{
    SetWords(m_TextTitle, text, localize);
}

void UiDialog::SetBodyText(std::string_view text, bool localize)
{
    SetWords(m_TextBody, text, localize);
}

Button* UiDialog::FindButton(int button) const
{
    // m_Buttons has to be in the order of the button numbers, starting with BTN_OK at place 0. A
    // number below BTN_OK gives a negative difference, which becomes a huge unsigned value, so the
    // comparison with the size rejects it as well and the result is null.
    const std::size_t place = static_cast<std::size_t>(button - BTN_OK);
    return place < m_Buttons.size() ? m_Buttons[place].Get() : nullptr;
}

Text* UiDialog::FindButtonText(int button) const
{
    const Button* found = FindButton(button);
    return found ? found->GetGameObject().GetBelow<Text>(true) : nullptr;
}

void UiDialog::SetButtonText(int button, std::string_view text)
{
    // Giving a button a caption also shows it, so to keep it hidden, call ShowButton afterwards.
    ShowButton(button, true);
    if (Text* label = FindButtonText(button))
        label->SetText(text);
}

void UiDialog::SetButtonTextBorder(int button, Vector2 offset)
{
    constexpr Color Shade{ 0, 0, 0, 0.5f };

    if (Text* label = FindButtonText(button))
        label->SetShadow(Shade, offset);
}

void UiDialog::ShowButton(int button, bool isShown)
{
    if (const Button* found = FindButton(button))
        found->GetGameObject().SetActive(isShown);
}

void UiDialog::ShowLoadingAnimation(bool isShown)
{
    // A dialog without a loading bar ignores the call.
    if (GameObject* bar = m_LoadingBar.Get())
        bar->SetActive(isShown);
}
}
