/*
 * Fills a dialog from its data and turns a chosen option, closing and the back key into one event.
 * InitializeDialog also stores what the back key will answer. Show and Hide join and leave the
 * back key listeners and start the animations, and the object is deactivated only when the hide
 * animation has finished.
 */
#include "ui/lite/DialogWindow.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "ui/framework/AnimatableUIComponentController.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(KeltraLite::UI::DialogWindow)
{
    Base<AbstractAnimatableView>();
    FIELD(onDialogOptionSelected);
    FIELD(m_Title);
    FIELD(m_Description);
    FIELD(m_CloseButton);
    FIELD(m_ButtonGroup);
    FIELD(m_ListensToBack);
    METHOD(OnOption);
    METHOD(OnClose);
    METHOD(Show);
    METHOD(Hide);
}

KeltraLite::Data::DialogWindowData KeltraLite::Data::DialogWindowData::GetConfirmationDialogData(std::string title,
                                                                                                 std::string description)
{
    // Members left out keep their defaults: the window is Type1 and hides after an answer.
    return { .title          = std::move(title),
             .description    = std::move(description),
             .dialogOptions  = { { "YES", "" }, { "NO", "" } },
             .hasCloseButton = false };
}

namespace KeltraLite::UI
{
void DialogWindow::InitializeDialog(const Data::DialogWindowData& data)
{
    if (Text* title = m_Title.Get())
        title->SetText(data.title);
    if (Text* description = m_Description.Get())
        description->SetText(data.description);
    if (GameObject* close = m_CloseButton.Get())
        close->SetActive(data.hasCloseButton);
    m_HideOnOptionSelected = data.hideOnOptionSelected;
    // Without a close button the back key gives the last option, so YES and NO lead to NO. With a
    // close button, or without options, this is empty and the back key closes the dialog.
    m_LastOption           = data.hasCloseButton || data.dialogOptions.empty() ? "" : data.dialogOptions.back().id;

    ButtonGroup* group = m_ButtonGroup.Get();
    if (!group)
        return;
    // PopulateButtons ignores an empty list, so the group itself is hidden. Otherwise the buttons
    // of the previous dialog would stay visible.
    group->GetGameObject().SetActive(!data.dialogOptions.empty());
    if (!data.dialogOptions.empty())
        group->PopulateButtons(data.dialogOptions);
}

void DialogWindow::Show()
{
    if (m_ListensToBack)
        Orvel::HardwareBackButtonController::AddListener(*this);
    AnimatableUIComponentController::Reveal(*this);
}

void DialogWindow::Hide()
{
    // Happens before the animation, so that the back key can't answer a dialog that is closing.
    Orvel::HardwareBackButtonController::RemoveListener(*this);
    if (GetGameObject().GetIsActive())
        AnimatableUIComponentController::Conceal(*this);
}

void DialogWindow::OnHideAnimationFinish()
{
    GetGameObject().SetActive(false);
}

void DialogWindow::OnOption(const std::string& id)
{
    LoggerUtil::Log(id + "Clicked");
    // Hides before reporting, so that a handler can show this window again without having it
    // hidden afterwards.
    if (m_HideOnOptionSelected)
        Hide();
    onDialogOptionSelected.Call(id);
}

void DialogWindow::OnBackEvent()
{
    if (m_LastOption.empty())
        OnClose();
    else
        OnOption(m_LastOption);
}

void DialogWindow::OnClose()
{
    Hide();
    onDialogOptionSelected.Call("CLOSE");
}
}
