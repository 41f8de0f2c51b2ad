#pragma once

#include "ui/framework/AbstractResuableUI.h"

class RewardList;

// Greets who has no online team yet, with a gift.
class MultiplayerRewardView : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerRewardView);

public:
    // False, and no call: he was greeted before.
    static bool ShowOnce(std::function<void()> onStart);

protected:
    void OnHardwareBackClick() override;

private:
    void OnClickStartButton();

    Handle<RewardList>    m_Rewards;
    Handle<GameObject>    m_Pointer;  // for a player who is led here
    std::function<void()> m_OnStart;
};
