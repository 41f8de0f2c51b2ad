/*
 * Handles a back press in two halves: on the way down it notes whether an overlay was open, and on
 * the way up it closes the overlay or says that there is no way back. The note relies on what
 * OnLateFrame saw last.
 */
#include "app/startup/StartBackKey.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "frontend/login/AccountFormView.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/notices/SpecialCasePopup.h"
#include "user/manager/GameManager.h"

REFLECT(StartBackKey)
{}

namespace
{
AbstractResuableUI* FindOverlay()
{
    if (ResuableUIContainer::GetIsShown<AccountFormView>())
        return ResuableUIContainer::Get<AccountFormView>();
    if (ResuableUIContainer::GetIsShown<Orvel::UI::InfoPopupView>())
        return ResuableUIContainer::Get<Orvel::UI::InfoPopupView>();
    return nullptr;
}
}

void StartBackKey::OnFrame()
{
    // Back closes the overlay that was open when the button went down. HardwareBackButtonController does that once there is a
    // GameManager.
    if (Input::Get().GetBackWentDown())
        m_IsPressForOverlay = m_IsOverlayOpen;
    if (!Input::Get().GetBackWentUp())
        return;
    // If the overlay has closed between down and up, nothing happens, not even the message.
    if (!m_IsPressForOverlay)
        CommonUIHandler::Instance().ShowMessage("YOU CAN'T GO BACK AT THIS STAGE.", false);
    else if (AbstractResuableUI* overlay = FindOverlay(); overlay && !GameManager::Instance())
        overlay->OnBackEvent();
}

void StartBackKey::OnLateFrame()
{
    m_IsOverlayOpen = FindOverlay() != nullptr;
}
