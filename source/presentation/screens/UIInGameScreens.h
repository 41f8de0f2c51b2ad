#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

#include <string>
#include <vector>

class Image;
class SlidingInGameInfoPanel;
class UiRect;

// The panels during play: the score bar, messages, the player's gear, and the pause button.
class UIInGameScreens : public Component
{
    REFLECTED(UIInGameScreens);

public:
    // Pauses play and opens the pause screen. Does nothing while another screen is open.
    void OnPause();
    void OnBackKey();  // pauses if the pause button is visible; refused in a lesson, a cut scene or a replay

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
    void SlideGear(float seconds);  // in or out
    void TuckGearAway();            // before the first ball, when its swing or spin is chosen

    Handle<GameObject>             m_inGameMainPanel;
    Handle<GameObject>             m_PauseButton;
    Handle<GameObject>             m_Shade;  // behind the score bar
    Handle<SlidingInGameInfoPanel> slidingInGameInfoPanel;

    // The gear that the player has chosen for this match; it slides away to the left.
    Handle<UiRect>             singlePlayerBuffPanel;
    std::vector<Handle<Image>> m_BuffsImages;  // bat, ball, gloves, shoes
    Handle<GameObject>         singlePlayerArrowImageOut;
    Handle<GameObject>         singlePlayerArrowImageIn;
    float                      singlePlayerBuffpanelClosedXValue = -270;
    bool                       m_IsBuffPanelOpen                 = true;
    bool                       m_IsGearTuckedAway                = false;
    TweenId                    m_BuffSlide                       = TweenId::None;
};
