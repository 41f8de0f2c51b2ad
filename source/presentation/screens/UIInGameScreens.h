#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

#include <string>
#include <vector>

class Image;
class SlidingInGameInfoPanel;
class UiRect;

// The panels around play: the score bar, news, the player's gear, and the way to the pause screen.
class UIInGameScreens : public Component
{
    REFLECTED(UIInGameScreens);

public:
    // Play stands still and the pause screen comes. Nothing happens while another screen is shown.
    void OnPause();
    void OnBackKey();  // the same if the pause button is there; refused in a lesson, a cut scene or a replay

    void OnShowInGameInfo(const std::string& msg);

protected:
    void OnEnable() override { UpdateBuffImage(); }
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnInGameMainPanelEnableCall(bool show);
    bool GetCanPause() const;
    void OnFocusChanged(bool hasFocus);
    void UpdateBuffImage();
    void OnClickOnOffBuff();
    void TuckGearAway();

    Handle<GameObject>             m_inGameMainPanel;
    Handle<GameObject>             m_PauseButton;
    Handle<GameObject>             m_Shade;  // behind the score bar
    Handle<SlidingInGameInfoPanel> slidingInGameInfoPanel;

    // What the player has chosen of his kit bag for this match; it slides away to the left.
    Handle<UiRect>             singlePlayerBuffPanel;
    std::vector<Handle<Image>> m_BuffsImages;  // bat, ball, gloves, shoes
    Handle<GameObject>         singlePlayerArrowImageOut;
    Handle<GameObject>         singlePlayerArrowImageIn;
    float                      singlePlayerBuffpanelClosedXValue = -270;
    bool                       m_IsBuffPanelOpen                 = true;
    bool                       m_IsGearTuckedAway                = false;
    TweenId                    m_BuffSlide                       = TweenId::None;
};
