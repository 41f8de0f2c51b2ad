#pragma once

#include "data/ranked/RankedProgression.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Image;
class RankBadgePanel;
class Text;

// One level in the list. The part LadderLevel of UI/Ranked/Levels.
class RankedProgressLevelWidget : public Component
{
    REFLECTED(RankedProgressLevelWidget);

public:
    // `part` is the progress, from 0 to 1.
    void UpdateView(const RankedProgressionLevelData& level, bool isUnlocked, float part);

private:
    void ShowInfo();

    Handle<RankBadgePanel> m_Badge;
    Handle<Text>           m_LevelText;
    Handle<Text>           m_RangeText;
    Handle<GameObject>     m_PackImg, m_JerseyImg, m_LogoImg, m_BatStickerImg;
    Handle<Text>           m_PackText;
    Handle<GameObject>     m_TickImg, m_LockImg;
    Handle<GameObject>     m_InfoButton;
    Handle<Image>          m_FillImg;
    std::string            m_Info;
};
