/*
 * Shows how far a player has come between two tiers: a badge for each, the filled part between
 * them and the XP in words. Initialize must hand over the tier table first, otherwise
 * SetRankProgress logs an error and changes nothing. Only a pointer to the table is kept, so the
 * table must outlive its use here.
 */
#include "online/team/RankedProgressView.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "online/team/RankBadgePanel.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(RankedProgressView)
{
    FIELD(m_CurrentTier);
    FIELD(m_NextTier);
    FIELD(m_Progress);
    FIELD(m_Words);
}

void RankedProgressView::SetRankProgress(PlayerTierStatus status)
{
    if (!m_Table)
        return Log::Error("Not initialized yet!");
    const int current = RankedTiers::GetTier(*m_Table, status);
    const int next    = RankedTiers::GetNextTier(*m_Table, current);
    ShowTier(*m_CurrentTier.Get(), current);
    ShowTier(*m_NextTier.Get(), next);
    m_NextTier.Get()->GetGameObject().SetActive(next != current);  // hidden for the last tier
    m_Progress.Get()->SetFillAmount(RankedTiers::GetNormalizedProgress(*m_Table, status));
    SetWords(m_Words, fmt::format("{} XP", status.exp));
}

// "Gold5" is the fifth level of gold.
void RankedProgressView::ShowTier(RankBadgePanel& badge, int tier) const
{
    // A tier that isn't in the table leaves the badge as it was.
    const auto found = m_Table->playerTierDictionary.find(tier);
    if (found == m_Table->playerTierDictionary.end())
        return;
    const std::string& name  = found->second.tierString;
    // A name without a final digit from 1 to 9 counts as level 1. The name mustn't be empty, since
    // back() reads its last character.
    const int          level = name.back() >= '1' && name.back() <= '9' ? name.back() - '0' : 1;
    for (int rank = static_cast<int>(PlayerRank::Bronze); rank <= static_cast<int>(PlayerRank::Legend); ++rank)
        if (name.starts_with(ToText(static_cast<PlayerRank>(rank))))
            badge.Initialize(static_cast<PlayerRank>(rank), level);
}
