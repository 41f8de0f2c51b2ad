#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// Lessons on video, and the way to the panel of the controls beside it. VideoTutorialView and HelpView are today's.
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
