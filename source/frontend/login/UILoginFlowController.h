#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "user/remote/RemoteConfigHandler.h"

#include <string>

class Text;

// Signs the player in, loads the server's configuration and progress, and opens the start-up scene. A player who has signed out
// is asked first. Without a server the game starts at once.
class UILoginFlowController : public Component
{
    REFLECTED(UILoginFlowController);

public:
    static UILoginFlowController* Instance() { return instance.Get(); }  // null outside the login scene

    void InitAfterPermissionChecked(bool hasAccount);  // from another device: asks for it before anything is played here
    void OnGuestButtonClick();
    void OnAccountButtonClick();
    void OnDataDownloadedFromServer(RemotConfigDataDownloadStatus status);

protected:
    void OnCreate() override;

private:
    void    ShowLoginPanel(bool isShown);
    Routine Begin(bool wantsProgress);
    void    Synchronise(bool triesAgain);
    void    AskForProgress();

    static inline Handle<UILoginFlowController> instance;

    Handle<GameObject> m_LoginPanel;
    Handle<Text>       m_LoginWords;
    Handle<GameObject> m_WaitingPanel;
    std::string        m_NextScene;

    RemotConfigDataDownloadStatus m_Status         = RemotConfigDataDownloadStatus::NONE;
    bool                          m_IsSynchronised = false;
    bool                          m_IsContested    = false;
};
