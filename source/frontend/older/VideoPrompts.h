#pragma once

#include "engine/Handle.h"
#include "engine/time/Tweens.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;
class Text;

// Offers a rewarded video, as a panel of a screen.
class UIWatchVideo : public Component, public Orvel::IBackListener
{
    REFLECTED(UIWatchVideo);

public:
    void showWatchVideoPopup(const std::string& header, const std::string& description, const std::string& placement);

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1; }
    void OnBackEvent() override { onCloseClicked(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void onCloseClicked();
    void onWatchvideoClicked();

    Handle<Text> m_HeaderText;
    Handle<Text> m_DescriptionText;
    std::string  m_Placement;
};

// A message that an advert is loading. The player can close it after two seconds, in case the caller doesn't.
class AdLoadingPopup : public AbstractResuableUI
{
    REFLECTED(AdLoadingPopup);

public:
    // Call it after showing the popup. An empty message hides it; without seconds it stays. Dots are added to a message that
    // ends with some, again and again. `blocksTouches` is also for the back key.
    void UpdateView(const std::string& message, bool blocksTouches, float autoHideSeconds, bool greyBackground);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void ShowCloseButton();
    void ShowDots(const std::string& words);

    Handle<Text>       m_MessageText;
    Handle<Image>      m_Background;
    Handle<GameObject> m_CloseButton;
    TweenId            m_Dots = TweenId::None;
};

// The retry button for a player without energy. It only reports a missing network.
class AdBtnAnimation : public Component
{
    REFLECTED(AdBtnAnimation);

private:
    void WatchAdNoEnergyPopup();
};
