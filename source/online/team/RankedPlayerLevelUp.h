#pragma once

#include "online/ranked/RankedLevels.h"
#include "ui/framework/AbstractResuableUI.h"

class RankBadgePanel;
class RankedLevelUpItemWidget;

// Shown for a new level: first the change from the old badge to the new one, then the rewards, then the new cards.
class RankedPlayerLevelUp : public AbstractAnimatableResuableUI
{
    REFLECTED(RankedPlayerLevelUp);

public:
    // False if there is no new level. Otherwise `onClosed` is called at the end, unless new cards are shown.
    static bool ShowIfDue(IUIStateMachine& menu, std::function<void()> onClosed);

protected:
    void OnHardwareBackClick() override { OnClickContinueBtn(); }

private:
    void ShowLevelView();
    void ShowItemsView();
    void OnRewardOpened() { m_WasRewardOpened = true; }
    void OnClickContinueBtn();

    Handle<GameObject>                           m_LevelView;
    Handle<RankBadgePanel>                       m_Previous;
    Handle<RankBadgePanel>                       m_Current;
    Handle<Text>                                 m_LevelName;
    Handle<GameObject>                           m_ItemsView;
    std::vector<Handle<RankedLevelUpItemWidget>> m_Items;
    Handle<GameObject>                           m_ShowItemsBtn;

    RankedLevelUp           m_News;
    bool                    m_WasRewardOpened = false;
    std::function<void()>   m_OnClosed;
    Handle<IUIStateMachine> m_Menu;
};
