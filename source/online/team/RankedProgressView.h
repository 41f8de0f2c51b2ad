#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/ranked/RankedTiers.h"

class Image;
class RankBadgePanel;
class Text;

// The progress of a kind of team from one tier to the next. The part TierProgress of UI/Ranked/Levels.
class RankedProgressView : public Component
{
    REFLECTED(RankedProgressView);

public:
    void Initialize(const PlayerTierData& table) { m_Table = &table; }
    void SetRankProgress(PlayerTierStatus status);

private:
    void ShowTier(RankBadgePanel& badge, int tier) const;

    Handle<RankBadgePanel> m_CurrentTier;
    Handle<RankBadgePanel> m_NextTier;
    Handle<Image>          m_Progress;
    Handle<Text>           m_Words;
    const PlayerTierData*  m_Table = nullptr;
};
