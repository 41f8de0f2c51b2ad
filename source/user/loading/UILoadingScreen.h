#pragma once

#include "data/tables/TipData.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <map>
#include <vector>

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
    Handle<Text>                         _tipText;
    Handle<LoadingBar>                   slider;
    float                                m_FadeSeconds = 0.2f;
    std::map<bool, std::vector<TipData>> m_TipData;              // by isMultiplayer, once it was read
    bool                                 m_IsNew       = false;  // true until its first frame
    bool                                 m_IsBackAsked = false;
};
