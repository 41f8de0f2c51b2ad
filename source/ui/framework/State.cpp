/*
 * Gives a screen its life cycle under a state machine. Init has to come first, since it stores the
 * machine to which OnClickBack passes back presses. Show and Hide then switch the object and the
 * back key listener on and off, and Dispose drops the machine again.
 */
#include "ui/framework/State.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "ui/framework/HardwareBackButtonController.h"
#include "ui/framework/PlainLook.h"

REFLECT(Orvel::UI::State)
{
    FIELD(m_IsInitialState);
    FIELD(m_IsStackable);
    FIELD(m_OverrideBack);
    OPTIONAL_FIELD(backBtn);
    METHOD(OnClickBack);
}

namespace Orvel::UI
{
void State::Init(IUIStateMachine& machine)
{
    m_StateMachine = &machine;
    GivePlainLook(*this);
    if (Button* button = backBtn.Get())
        button->onClick.Add(this, &State::OnClickBack);
    OnInitialize();
}

void State::Show()
{
    ListenToBack(true);
    GetGameObject().SetAsLastSibling();
    GetGameObject().SetActive(true);
    OnShow();
}

void State::Hide()
{
    ListenToBack(false);
    // Runs before the object is switched off, so OnHide still finds the screen active.
    OnHide();
    GetGameObject().SetActive(false);
}

void State::Dispose()
{
    OnDispose();
    HardwareBackButtonController::RemoveListener(*this);
    m_StateMachine = nullptr;
    dataUpdater    = nullptr;
}

void State::OnClickBack()
{
    if (IUIStateMachine* machine = GetStateMachine())
        machine->OnClickBack();
}

void State::ListenToBack(bool isListening)
{
    // Removal doesn't look at backBtn, so it works even if the button has gone meanwhile.
    if (!isListening)
        HardwareBackButtonController::RemoveListener(*this);
    else if (backBtn)
        HardwareBackButtonController::AddListener(*this);
}
}
