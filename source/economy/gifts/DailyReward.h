#pragma once

#include "ui/framework/AbstractResuableUI.h"

class GameObject;
class UIGenericButton;

// A popup with the daily rewards of a week, and a button to claim today's.
class DailyReward : public AbstractAnimatableResuableUI
{
    REFLECTED(DailyReward);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void OnClaim();

    std::vector<Handle<GameObject>> m_Days;
    Handle<UIGenericButton>         m_ClaimDaily;
    int                             m_ShownDate = 0;  // midnight may pass before the player claims
    bool                            m_HasReward = false;
};
