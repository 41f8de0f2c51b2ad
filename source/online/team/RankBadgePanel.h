#pragma once

#include "data/ranked/RankedProgression.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Image;
class Text;

std::string GetLevelName(const RankedProgressionLevelData& level);  // "GOLD 3"

// The badge of a rank, with the level in Roman numerals. The part RankBadge of UI/Ranked/Levels.
class RankBadgePanel : public Component
{
    REFLECTED(RankBadgePanel);

public:
    void Initialize(PlayerRank rank, int level);

private:
    Handle<Image> m_Shield;
    Handle<Text>  m_Level;
};
