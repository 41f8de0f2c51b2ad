#pragma once

#include "online/backend/AppServiceRecords.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <optional>

class Image;
class LongList;

// Explains the contest, with the button to enter.
class WCEventWelcomeView : public AbstractAnimatableResuableUI
{
    REFLECTED(WCEventWelcomeView);

protected:
    void OnShow() override;
    void OnFrame() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void OnEnterButtonClicked();

    Handle<Text>       m_ContestEndDate;
    Handle<Text>       m_Fee;
    Handle<GameObject> m_Grand;  // if the contest has such a prize
};

// The contest's home
class WorldCupEventMainMenuView : public Orvel::UI::AnimatableState
{
    REFLECTED(WorldCupEventMainMenuView);

protected:
    void OnShow() override;
    void OnUpdate() override;

private:
    void Play();
    void Search();
    void TermsAndConditions();
    void Winners();

    Handle<Text> m_ContestEndsInText;
    Handle<Text> m_Fee;
};

class WorldCupEventTermsView : public Orvel::UI::AnimatableState
{
    REFLECTED(WorldCupEventTermsView);

protected:
    void OnShow() override;

private:
    Handle<GameObject> m_Grand;  // the rule of the grand prize, if there is one
};

// The winners of last week. The list is requested only once.
class WCWinnersView : public Orvel::UI::AnimatableState
{
    REFLECTED(WCWinnersView);

protected:
    void OnShow() override;

private:
    void TakeWinners(const WCEventWinnersResponse& response, int status);
    void UpdateWinnerView();

    Handle<LongList>                           m_List;
    Handle<Text>                               m_LoadingStatus;
    std::optional<std::vector<WCEventWinners>> m_CachedWCEventWinners;
};

// The prize card of a winner. The player gets the pack when he claims it.
class WCEventWinnersView : public AbstractAnimatableResuableUI
{
    REFLECTED(WCEventWinnersView);

public:
    // Shown once for each week in which the player was a winner, and once for the grand prize. Its cards replace the screen, so it
    // waits until nothing lies over that.
    static void ShowIfWon(Orvel::UI::State& home);

    void UpdateView(const WCEventWinners& winner);

protected:
    void OnHardwareBackClick() override { Collect(); }

private:
    void Collect();

    Handle<GameObject> m_Card1;  // for the first place
    Handle<GameObject> m_Card2;
    Handle<Text>       m_Header;
    Handle<Text>       m_Prize;
    Handle<Image>      m_PrizeSprite;
    Handle<Text>       m_ScoreInfo;
    int                m_Week = 0;  // 0: the grand prize
};
