#pragma once

#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>

class Image;
class Text;

// Offers a rewarded video, as a panel of a screen.
class UIWatchVideo : public Component
{
    REFLECTED(UIWatchVideo);

public:
    void showWatchVideoPopup(const std::string& header, const std::string& description, const std::string& placement);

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
    // Call it after showing the popup. An empty message hides it; without seconds it stays.
    void UpdateView(const std::string& message, bool greyBackground, float autoHideSeconds);

protected:
    void OnShow() override;

private:
    void ShowCloseButton();

    Handle<Text>       m_MessageText;
    Handle<Image>      m_Background;
    Handle<GameObject> m_CloseButton;
};

// The retry button for a player without energy. It only reports a missing network.
class AdBtnAnimation : public Component
{
    REFLECTED(AdBtnAnimation);

private:
    void WatchAdNoEnergyPopup();
};
