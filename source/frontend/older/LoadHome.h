#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class LoadingBar;
class OnAnimationEvent;

// A loading scene before the main menu: the bar fills, the stumps are knocked over, and a strip says so until the menu is there.
// Whoever isn't signed in is asked to do so first.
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
