#pragma once

#include "online/ranked/RankedSeason.h"
#include "ui/framework/AbstractResuableUI.h"

class RankBadgePanel;
class RankedLevelUpItemWidget;

// Shown at the start of a new season: the result of the last one, the gifts, and the new level.
class MultiplayerSeasonRewardView : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerSeasonRewardView);

public:
    static bool ShowIfDue(std::function<void()> onClosed);  // false if there is no new season

protected:
    void OnHardwareBackClick() override { OnClickStartButton(); }

private:
    void ShowGifts(const SeasonGifts& gift);
    void ShowScreen(std::size_t screen);
    void OnClickStartButton();

    std::vector<Handle<GameObject>>              m_Screens;
    Handle<Text>                                 m_OldRankText;
    Handle<RankBadgePanel>                       m_OldRank;
    std::vector<Handle<RankedLevelUpItemWidget>> m_Gifts;
    Handle<Text>                                 m_NewRankText;
    Handle<RankBadgePanel>                       m_NewRank;
    Handle<Text>                                 m_StartLabel;

    RankedSeasonChange    m_Change;
    std::size_t           m_Screen   = 0;
    bool                  m_HasGifts = false;
    std::function<void()> m_OnClosed;
};

// Announces a new season with two slides, once for each season.
class MultiplayerSeasonAnnouncement : public AbstractAnimatableResuableUI
{
    REFLECTED(MultiplayerSeasonAnnouncement);

public:
    static bool ShowIfDue(std::function<void()> onClosed);

protected:
    void OnHardwareBackClick() override { OnNext(); }

private:
    void OnNext();

    Handle<GameObject>    m_FirstSlide;
    Handle<GameObject>    m_SecondSlide;
    std::function<void()> m_OnClosed;
};
