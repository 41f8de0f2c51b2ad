#pragma once

#include "online/setup/MatchUpScreen.h"

class Image;
class RankedMatchUpWidgetView;

// Searches for an opponent, shows both teams and the stake, and starts the match. Ranked matches belong to a tour; all others
// cost an entry fee.
class RankedMatchUpView : public MatchUpScreen
{
    REFLECTED(RankedMatchUpView);

public:
    static void Open(IUIStateMachine& menu, const SearchTerms& terms);

protected:
    void OnShow() override;
    void OnUpdate() override;
    void OnClickBack() override;

    void             Prepare() override;
    void             OnMet() override;
    void             OnEvent(const RoomEvent& event) override;
    void             OnPlayerLeft() override;
    void             OnTerminated(bool isWanted) override;
    void             OnNobodyFound(bool isWanted) override;
    void             Leave(std::string_view message) override;
    std::string_view DescribeSearch(RankBasedMatchmakingState step) const override;
    std::string_view DescribeEnd(bool isWanted) const override;

private:
    void ShowTerms();
    void ShowTime();
    void AgreeOnTerms();
    void ShowBuffs();
    void ShowBackButton();
    void ShowOpponent();
    void StartMatch();

    static std::string GetTourGround();  // for the statistics

    static bool GetIsInviting();
    static bool GetIsOnFriendsTour();
    static bool GetChoosesTeams();
    static bool GetIsUnranked();

    Handle<RankedMatchUpWidgetView> m_UserWidgetView;
    Handle<RankedMatchUpWidgetView> m_OpponentWidgetView;
    Handle<Image>                   m_StadiumImage;
    Handle<Text>                    m_StadiumName;
    Handle<Text>                    m_OversText;
    Handle<GameObject>              m_PrizePanel;
    Handle<Text>                    m_PrizeValue;
    Handle<Text>                    m_CostText;    // for a match without a tour
    Handle<Text>                    m_MeritsText;  // only for players who have lost merits
    Handle<Text>                    m_TimerText;

    std::optional<SharedTeam>  m_Opponent;
    std::optional<OnlineTerms> m_Terms;                   // may arrive before the opponent's team
    float                      m_SecondsToMatch = -1;     // below 0: the players haven't agreed yet
    bool                       m_IsMaster       = false;  // as it was when they met; a lost line changes the master
    double                     m_ShownAt        = 0;      // in real seconds
};
