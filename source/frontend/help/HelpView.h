#pragma once

#include "core/defines/ScreenDefines.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class UiHomeBottomBar;

namespace Orvel::UI
{
// How to play, in the main menu and from the pause of a match.
class HelpView : public AnimatableState
{
    REFLECTED(HelpView);

public:
    enum class HelpViewTab { Swipe, Batting, Bowling, Fielding };

    void OnClickButton(HelpViewTab tab);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void OnVideos();

    std::vector<Handle<GameObject>> m_Tabs;  // by HelpViewTab
    Handle<UiHomeBottomBar>         m_BottomBar;
    Handle<GameObject>              m_Videos;
};
}
