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

// Says that an advert is loading. The player can close it after two seconds, should its owner forget to.
class AdLoadingPopup : public AbstractResuableUI
{
    REFLECTED(AdLoadingPopup);

public:
    // Once it is shown. An empty message hides it; without seconds it stays.
    void UpdateView(const std::string& message, bool greyBackground, float autoHideSeconds);

protected:
    void OnShow() override;

private:
    void ShowCloseButton();

    Handle<Text>       m_MessageText;
    Handle<Image>      m_Background;
    Handle<GameObject> m_CloseButton;
};

// The retry button of a player without energy. Without a network it says so; nothing else was ever behind it.
class AdBtnAnimation : public Component
{
    REFLECTED(AdBtnAnimation);

private:
    void WatchAdNoEnergyPopup();
};
