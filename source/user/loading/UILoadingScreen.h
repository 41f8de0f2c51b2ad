#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class LoadingBar;
class Text;

// The screen that is shown while a scene loads, with a tip. GameManager creates it once and keeps it.
class UILoadingScreen : public Component
{
    REFLECTED(UILoadingScreen);

public:
    void ShowTip(bool isMultiplayer);
    void SetActiveLoadingScreen(float progress = 0);
    void SetProgressionOfLoading(float value);
    void ResetLoading();  // fades out with a full bar

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<Text>       _tipText;
    Handle<LoadingBar> slider;
    float              m_FadeSeconds = 0.2f;
    bool               m_IsNew       = false;  // true until its first frame
    bool               m_IsBackAsked = false;
};
