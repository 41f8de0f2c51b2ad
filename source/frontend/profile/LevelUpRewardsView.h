#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class LevelUpReward;
class ScrollView;
class UiHomeBottomBar;

// Shows all levels, filled up to the player's. After a new level it first animates the progress and then opens the popup; the
// player can't leave meanwhile.
class LevelUpRewardsView : public Orvel::UI::AnimatableState
{
    REFLECTED(LevelUpRewardsView);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnStart() override { ResetToCurrentPos(); }

private:
    void           MakeNodes();
    void           SetLevelBar(int reachedLevel);
    void           ResetToCurrentPos();
    void           FillRoad(int fromLevel, float amount, float seconds, std::function<void()> onEnd = {});
    void           ShowLevelUp();
    void           SetIsHeld(bool isHeld);
    LevelUpReward& GetNode(int level) const;

    Handle<ScrollView>      m_Track;
    Handle<LevelUpReward>   m_SampleNode;
    Handle<UiHomeBottomBar> m_BottomBar;
    Handle<GameObject>      m_Cover;  // while the player is held, he can't press the cards or his balances either

    std::vector<Handle<LevelUpReward>> m_Nodes;
    bool                               m_IsHeld = false;
};
