#pragma once

#include "core/defines/Wallet.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Image;
class Text;
class UIGenericButton;

namespace Orvel::UI
{
// The ways into the game. A home button's object has one of these names.
enum class ButtonName {
    LEGEND,
    QuickMatch,
    TOURNAMENT,
    CAMPAIGN,
    ElvaneCorner,
    TESTMATCH,
    Multiplayer,
    Progression,
    FBPOLL,
    SUPEROVER,
    Nets,
    SuperDiscount
};

// The first screen of the main menu.
class HomePanelView : public AnimatableState
{
    REFLECTED(HomePanelView);

public:
    void OnClickButton(ButtonName button);

    // For the scene's buttons
    void OnClickFreeReward();
    void OnClickWatchAd();
    void OnClickAccount();
    void OnClickSettings();
    void OnClickComingSoon();

    void SignOut();  // back to the login scene; all progress stays on the device

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnRevealAnimationFinish() override;

private:
    void ShowPlayer();
    void ShowFreeReward();

    std::vector<Handle<Button>> m_HomeBtns;
    Handle<Text>                m_PlayerName;
    Handle<Text>                m_PlayerLevel;
    Handle<Text>                m_PlayerXP;
    Handle<Image>               m_LevelFill;
    Handle<Text>                m_FreeRewardText;
    Handle<UIGenericButton>     m_WatchAd;  // for a free reward that comes sooner
    Handle<Text>                m_TipText;
};
}
