#pragma once

#include "ui/framework/AbstractResuableUI.h"

class RewardList;

// Welcomes a player who has no online team yet, with a gift.
class MultiplayerRewardView : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerRewardView);

public:
    // False, without calling `onStart`, if the player was already welcomed.
    static bool ShowOnce(std::function<void()> onStart);

protected:
    void OnHardwareBackClick() override;

private:
    void OnClickStartButton();

    Handle<RewardList>    m_Rewards;
    Handle<GameObject>    m_Pointer;  // points to the button for a guided player
    std::function<void()> m_OnStart;
};
