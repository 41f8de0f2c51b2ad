#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class LoadingBar;

// Waits for the GameManager behind a progress bar, then opens the player's first scene: his first match, or the menu.
class LoadStartupScene : public Component
{
    REFLECTED(LoadStartupScene);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Routine LoadGame();
    void    ShowProgress(float part);
    void    LoadNextScene();

    Handle<LoadingBar> m_ProgressBar;
};
