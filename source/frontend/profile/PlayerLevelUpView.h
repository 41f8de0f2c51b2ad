#pragma once

#include "ui/framework/AbstractResuableUI.h"

class RewardList;

// The "LEVEL UP" popup: the rewards of the levels just reached.
class PlayerLevelUpView : public AbstractAnimatableResuableUI
{
    REFLECTED(PlayerLevelUpView);

public:
    // Gives the rewards of new levels, and shows them. Without new levels `onClosed` is called at once.
    static void ShowLevelUpPopup(std::function<void()> onClosed = {});

protected:
    void OnHardwareBackClick() override { HidePopup(); }

private:
    void HidePopup();

    Handle<Text>          m_LevelNumber;
    Handle<RewardList>    m_RewardContentPanel;
    std::function<void()> m_OnClosed;
};
