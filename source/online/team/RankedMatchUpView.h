#pragma once

#include "online/match/OnlineMatchStart.h"
#include "online/session/MatchSearch.h"
#include "ui/framework/AnimatableState.h"

struct MLEventData;
struct RoomEvent;
class Image;
class RankedMatchUpWidgetView;
class Text;

// Searches for an opponent, shows both teams and the stake, and starts the match. Ranked matches belong to a tour; all others
// cost an entry fee.
class RankedMatchUpView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedMatchUpView);

public:
    static void Open(IUIStateMachine& menu, const SearchTerms& terms);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickBack() override;

private:
    void ShowTerms();
    void UpdateStatus();
    void ShowTime();
    void OnMLEvent(const MLEventData& news);
    void OnEvent(const RoomEvent& event);
    void OnForfeit(bool isWon);
    void OnTerminated(bool isWanted);
    void AgreeOnTerms();
    void ShowBuffs();
    void ShowBackButton();
    void StartMatch();
    void Leave(std::string_view message);

    bool        GetHasMet() const { return m_SecondsToAgree >= 0; }  // the search has found an opponent
    static bool GetIsWithFriend() { return !s_Terms.room.empty(); }
    static bool GetIsInviting();
    static bool GetIsOnFriendsTour();
    static bool GetIsUnranked() { return s_Terms.type == Defines::MatchType::MULTIPLAYER; }

    Handle<RankedMatchUpWidgetView> m_UserWidgetView;
    Handle<RankedMatchUpWidgetView> m_OpponentWidgetView;
    Handle<Image>                   m_StadiumImage;
    Handle<Text>                    m_StadiumName;
    Handle<Text>                    m_OversText;
    Handle<GameObject>              m_PrizePanel;
    Handle<Text>                    m_PrizeValue;
    Handle<Text>                    m_CostText;    // for a match without a tour
    Handle<Text>                    m_MeritsText;  // only for players who have lost merits
    Handle<Text>                    m_SyncingText;
    Handle<Text>                    m_TimerText;
    Handle<GameObject>              m_InviteFriendPanel;

    std::optional<SharedTeam>  m_OwnTeam;
    std::optional<SharedTeam>  m_Opponent;
    std::optional<OnlineTerms> m_Terms;                   // may arrive before the opponent's team
    float                      m_SecondsToAgree = -1;     // below 0: no opponent yet
    float                      m_SecondsToMatch = -1;     // below 0: the players haven't agreed yet
    bool                       m_IsMaster       = false;  // as it was when they met; a lost line changes the master
    bool                       m_HasLoaded      = false;
    bool                       m_IsCancelled    = false;  // the player has cancelled
    double                     m_ShownAt        = 0;      // in real seconds

    static inline SearchTerms s_Terms;
};
