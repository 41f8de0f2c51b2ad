#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Image;
class Text;
class UIRewardItem;

// One level in the list of levels: its best reward, and the line to the next level.
class LevelUpReward : public Component
{
    REFLECTED(LevelUpReward);

public:
    void Init(int level, bool isLast);
    void SetIsReached(bool isReached);
    void SetIsNext(bool isNext);  // highlights the next reward

    Image& GetFillBar() const { return *m_FillBar.Get(); }

private:
    void ShowPopup();

    Handle<GameObject>   m_Road;
    Handle<Image>        m_FillBar;
    Handle<Image>        m_Square;
    Handle<Text>         m_LevelNum;
    Handle<UIRewardItem> m_RewardItem;
    Handle<GameObject>   m_GreenTick;
    Handle<Text>         m_Unlocks;
    float                m_ScaleFactorForRewardItem = 1.15f;

    int m_Level = 1;
};
