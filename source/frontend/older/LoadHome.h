#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class LoadingBar;
class OnAnimationEvent;

// A loading scene before the main menu: the bar fills, the stumps are knocked over, and a spinner turns until the menu is there.
class LoadHome : public Component
{
    REFLECTED(LoadHome);

protected:
    void OnStart() override;

private:
    Routine Run();
    void    OnStumpAnimFinished();

    Handle<LoadingBar>       m_ProgressBar;
    Handle<OnAnimationEvent> m_Stumps;
    Handle<GameObject>       m_ProgressiveAnim;  // holds both
    Handle<GameObject>       m_Loader;
};
