#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// The older video lessons, with a tab for the controls. VideoTutorialView and HelpView have replaced them.
class UIVideoAndControlsTutorial : public Component
{
    REFLECTED(UIVideoAndControlsTutorial);

protected:
    void OnFrame() override;

private:
    void OnButtonClickForHeader(int tag);  // 0: the videos, 1: the controls
    void OnButtonClickForVideoPanel(int index);
    void OnBackButtonClick();

    Handle<GameObject> m_VideoPanel;
    Handle<GameObject> m_Help;
};
