#include "online/team/MultiplayerSeasonRewardView.h"

#include "data/saves/CachedData.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedLevels.h"
#include "online/team/RankBadgePanel.h"
#include "online/team/RankedLevelUpItemWidget.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/remote/RemoteConfigHandler.h"

REFLECT(MultiplayerSeasonRewardView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Screens);
    FIELD(m_OldRankText);
    FIELD(m_OldRank);
    FIELD(m_Gifts);
    FIELD(m_NewRankText);
    FIELD(m_NewRank);
    FIELD(m_StartLabel);
    METHOD(OnClickStartButton);
}

REFLECT(MultiplayerSeasonAnnouncement)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_FirstSlide);
    FIELD(m_SecondSlide);
    METHOD(OnNext);
}

namespace
{
constexpr const char* AnnouncementKey = "AnnounceSeason";

void ShowRank(const Handle<Text>& text, const Handle<RankBadgePanel>& badge, const RankedProgressionLevelData& level)
{
    SetWords(text, GetLevelName(level));
    badge.Get()->Initialize(level.Rank, level.Level);
}
}

bool MultiplayerSeasonRewardView::ShowIfDue(std::function<void()> onClosed)
{
    const std::optional<RankedSeasonChange> change = GetRankedSeasonChange();
    if (!change)
        return false;
    MultiplayerSeasonRewardView& view = *ResuableUIContainer::Show<MultiplayerSeasonRewardView>();
    view.m_Change                     = *change;
    view.m_OnClosed                   = std::move(onClosed);
    ShowRank(view.m_OldRankText, view.m_OldRank, GetRankedLevel());
    ShowRank(view.m_NewRankText, view.m_NewRank, *change->level);
    view.ShowGifts(change->gift);
    view.ShowScreen(0);
    return true;
}

void MultiplayerSeasonRewardView::ShowGifts(const SeasonGifts& gift)
{
    const std::array ids{ gift.jerseyId, gift.logoId, gift.batStickerId };
    for (std::size_t i = 0; i < ids.size(); ++i)
        m_Gifts[i].Get()->GetGameObject().SetActive(ids[i] >= 0);
    m_HasGifts = std::ranges::any_of(ids, [](int id) { return id >= 0; });
    if (gift.jerseyId >= 0)
        m_Gifts[0].Get()->ShowJersey(gift.jerseyId);
    if (gift.logoId >= 0)
        m_Gifts[1].Get()->ShowLogo(gift.logoId);
    if (gift.batStickerId >= 0)
        m_Gifts[2].Get()->ShowBat(gift.batStickerId);
}

void MultiplayerSeasonRewardView::ShowScreen(std::size_t screen)
{
    m_Screen = screen;
    for (std::size_t i = 0; i < m_Screens.size(); ++i)
        SetShown(m_Screens[i], i == screen);
    SetWords(m_StartLabel, screen + 1 < m_Screens.size() ? "NEXT" : "START");
}

void MultiplayerSeasonRewardView::OnClickStartButton()
{
    constexpr std::size_t Gifts = 1;
    const std::size_t     next  = m_Screen + 1 == Gifts && !m_HasGifts ? Gifts + 1 : m_Screen + 1;
    if (next < m_Screens.size())
        return ShowScreen(next);
    TakeRankedSeasonChange(m_Change);
    Close();
    if (const std::function<void()> onClosed = std::exchange(m_OnClosed, {}))
        onClosed();
}

bool MultiplayerSeasonAnnouncement::ShowIfDue(std::function<void()> onClosed)
{
    const int season = ReadNumber<int>(RemoteConfigHandler::Instance().GetStringValue(AnnouncementKey)).value_or(0);
    if (season <= std::max(CachedData::Get<int>(AnnouncementKey), GetRankedSeason()))
        return false;  // he has seen it, or the season has begun
    CachedData::Set(AnnouncementKey, season);
    MultiplayerSeasonAnnouncement& view = *ResuableUIContainer::Show<MultiplayerSeasonAnnouncement>();
    view.m_OnClosed                     = std::move(onClosed);
    SetShown(view.m_FirstSlide, true);
    SetShown(view.m_SecondSlide, false);
    return true;
}

void MultiplayerSeasonAnnouncement::OnNext()
{
    if (m_FirstSlide.Get()->GetIsActive())
    {
        SetShown(m_FirstSlide, false);
        return SetShown(m_SecondSlide, true);
    }
    Close();
    if (const std::function<void()> onClosed = std::exchange(m_OnClosed, {}))
        onClosed();
}
