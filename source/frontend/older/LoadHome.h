#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class LoadingBar;
class OnAnimationEvent;

// A loading scene before the main menu: a bar fills, the stumps fall, and a message stays until the menu is loaded. Players who
// aren't signed in are asked first.
class LoadHome : public Component
{
    REFLECTED(LoadHome);

protected:
    void OnStart() override;

private:
    Routine Run();
    void    OnStumpAnimFinished();
    void    SignInAsGuest();
    void    SignInWithAccount();
    void    OnLoginStatusChangeEvent(bool isSignedIn);

    Handle<LoadingBar>       m_ProgressBar;
    Handle<OnAnimationEvent> m_Stumps;
    Handle<GameObject>       m_ProgressiveAnim;  // holds both
    Handle<GameObject>       m_LoadingPanel;
    Handle<GameObject>       m_LoginPanel;
};
