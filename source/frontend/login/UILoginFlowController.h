#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

// What the game's servers say of this version of the game. Sent by number.
enum class RemotConfigDataDownloadStatus { NONE, ALL_CLEAR, DOWNLOAD_FAIL, FORCE_UPDATE, SERVER_MAINTENANCE };

// Signs the player in, and hands over to the start-up scene. A player who signed out is asked first.
class UILoginFlowController : public Component
{
    REFLECTED(UILoginFlowController);

public:
    static UILoginFlowController* Instance() { return instance.Get(); }  // none outside the login scene

    void InitAfterPermissionChecked();
    void OnGuestButtonClick();
    void OnDataDownloadedFromServer(RemotConfigDataDownloadStatus status);

protected:
    void OnCreate() override;

private:
    static inline Handle<UILoginFlowController> instance;

    Handle<GameObject> m_LoginPanel;
    Handle<GameObject> m_WaitingPanel;
    std::string        m_NextScene;
};
