/*
 * Carries an overlay through its life: Init, then any number of Show and Hide, then Dispose. Each
 * step does the common work, such as activating the object or registering for the back button, and
 * calls a hook for the derived class. The animated variant moves the deactivation from Hide to the
 * end of its animation.
 */
#include "ui/framework/AbstractResuableUI.h"

#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/framework/AnimationFields.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(AbstractResuableUI)
{
    FIELD(m_SelfDestructable);
    FIELD(m_CanExistInDifferentScenes);
    FIELD(m_ListenToHardwareBack);
    FIELD(m_OverrideBack);
    FIELD(m_Priority);
    OPTIONAL_FIELD(m_TextTitle);
    OPTIONAL_FIELD(m_TextBody);
    METHOD(ButtonClick);
    METHOD(Close);
}

REFLECT(AbstractAnimatableResuableUI)
{
    Base<AbstractResuableUI>();
    ANIMATION_FIELDS;
}

REFLECT(AbstractAnimatableView)
{
    ANIMATION_FIELDS;
}

namespace
{
// A missing label is skipped, so overlays without a title or body can use the same setters.
void SetWords(Text* label, std::string_view text, bool localize)
{
    if (label && localize)
        label->SetTerm(text);
    else if (label)
        label->SetText(text);
}
}

void AbstractResuableUI::Init(IUIStateMachine* machine)
{
    m_StateMachine = machine;
    // Set before the hook, so that an overlay disposed of inside it still gets its OnDispose.
    m_IsInUse      = true;
    OnInitialize();
}

void AbstractResuableUI::Show()
{
    GetGameObject().SetActive(true);
    if (m_ListenToHardwareBack)
        Orvel::HardwareBackButtonController::AddListener(*this);
    OnShow();
}

void AbstractResuableUI::Hide()
{
    // Done whatever m_ListenToHardwareBack says, so a flag changed while the overlay was shown
    // leaves no listener behind.
    Orvel::HardwareBackButtonController::RemoveListener(*this);
    OnButtonPress.Clear();
    // The base version deactivates the object here. AbstractAnimatableResuableUI overrides it with
    // nothing, so that its animation stays visible.
    OnHide();
}

void AbstractResuableUI::OnHide()
{
    GetGameObject().SetActive(false);
}

void AbstractResuableUI::Dispose()
{
    // Makes a second call harmless, since OnDestroy calls this too, and skips overlays that were
    // never initialized.
    if (!std::exchange(m_IsInUse, false))
        return;
    OnDispose();
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}

void AbstractResuableUI::SetParent(GameObject* parent)
{
    // Without a parent, the overlay goes below its state machine, provided that this is a
    // component. Otherwise it stays where it is.
    const Component* machine = dynamic_cast<const Component*>(GetStateMachine());
    if (!parent && machine)
        parent = &machine->GetGameObject();
    if (parent)
        GetGameObject().SetParent(parent, false);
}

void AbstractResuableUI::SetTitleText(std::string_view text, bool localize)
{
    SetWords(m_TextTitle.Get(), text, localize);
}

void AbstractResuableUI::SetBodyText(std::string_view text, bool localize)
{
    SetWords(m_TextBody.Get(), text, localize);
}

void AbstractResuableUI::SetButtonText(std::size_t index, std::string_view text, bool localize)
{
    SetWords(FindButtonText(index), text, localize);
}

void AbstractResuableUI::SetButtonTextColor(std::size_t index, const Color& color)
{
    if (Text* label = FindButtonText(index))
        label->SetColor(color);
}

Text* AbstractResuableUI::FindButtonText(std::size_t index) const
{
    // Inactive buttons count too, so hiding one doesn't shift the numbers of the rest. An index
    // past the end gives null, and the setters then do nothing.
    const std::vector<Button*> buttons = GetGameObject().GetAllBelow<Button>(true);
    return index < buttons.size() ? buttons[index]->GetGameObject().GetBelow<Text>(true) : nullptr;
}

void AbstractResuableUI::ButtonClick(int id)
{
    OnButtonPress.Call(id);
}

void AbstractResuableUI::Close()
{
    ResuableUIContainer::Hide(*this);
}

void AbstractAnimatableResuableUI::OnAnimationHideEnd()
{
    // The hook runs while the object is still active.
    OnHideAnimationFinish();
    GetGameObject().SetActive(false);
}
