#include "frontend/login/UILoginFlowController.h"

#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"

using Orvel::UI::PopupBuilder;

REFLECT_ENUM(RemotConfigDataDownloadStatus, NONE, ALL_CLEAR, DOWNLOAD_FAIL, FORCE_UPDATE, SERVER_MAINTENANCE)

REFLECT(UILoginFlowController)
{
    FIELD(m_LoginPanel);
    FIELD(m_WaitingPanel);
    FIELD(m_NextScene);
    METHOD(OnGuestButtonClick);
}

void UILoginFlowController::OnCreate()
{
    instance = this;
    if (GameObject* panel = m_LoginPanel.Get())
        panel->SetActive(false);
}

void UILoginFlowController::InitAfterPermissionChecked()
{
    GameObject* panel = m_LoginPanel.Get();
    if (!panel || !Accounts::Instance().GetHasSignedOut())
        return OnGuestButtonClick();
    panel->SetActive(true);
    Ui::Get().focus.Set(panel->GetBelow<Button>());
    if (GameObject* waiting = m_WaitingPanel.Get())
        waiting->SetActive(false);
}

void UILoginFlowController::OnGuestButtonClick()
{
    Accounts::Instance().SignInAsGuest();
    OnDataDownloadedFromServer(RemotConfigDataDownloadStatus::ALL_CLEAR);  // nothing for a guest comes from servers
}

void UILoginFlowController::OnDataDownloadedFromServer(RemotConfigDataDownloadStatus status)
{
    const auto quit = [] { Engine::Get().Quit(); };
    switch (status)
    {
    case RemotConfigDataDownloadStatus::FORCE_UPDATE:
        PopupBuilder::Reset()
            .SetTitle("Update")
            .SetDescription("This version of the game has become too old. Please install the new one.")
            .SetButton("Quit", quit)
            .SubscribeToHardwareBackBtn(false)
            .Show();
        break;
    case RemotConfigDataDownloadStatus::SERVER_MAINTENANCE:
        PopupBuilder::Reset()
            .SetTitle("Maintenance")
            .SetDescription("Our servers are being looked after. Please come back in a little while.")
            .SetButton("Quit", quit)
            .SubscribeToHardwareBackBtn(false)
            .Show();
        break;
    default: Scenes::Get().Load(m_NextScene); break;
    }
}
