#pragma once

#include "online/match/OnlineMatchStart.h"
#include "online/session/MatchSearch.h"
#include "ui/framework/AnimatableState.h"

struct MLEventData;
struct RoomEvent;
class Crest;
class Text;

// Looks for an opponent, shows him, and takes both into the match.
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
    void UpdateStatus();
    void ShowTime();
    void OnMLEvent(const MLEventData& news);
    void OnEvent(const RoomEvent& event);
    void OnForfeit(bool isWon);
    void OnTerminated(bool isWanted);
    void AgreeOnTerms();
    void Leave(std::string_view message);
    bool GetIsWithFriend() const { return !s_Terms.room.empty(); }

    Handle<Crest>      m_UserLogo;
    Handle<Text>       m_UserName;
    Handle<Crest>      m_OpponentLogo;
    Handle<GameObject> m_OpponentPanel;
    Handle<Text>       m_OpponentTeamName;
    Handle<Text>       m_SyncingText;
    Handle<Text>       m_TimerText;
    Handle<GameObject> m_InviteFriendPanel;

    std::optional<SharedTeam>  m_OwnTeam;
    std::optional<SharedTeam>  m_Opponent;
    std::optional<OnlineTerms> m_Terms;                   // may come before the opponent's team
    float                      m_SecondsToAgree = -1;     // below 0: nobody is found yet
    float                      m_SecondsToMatch = -1;     // below 0: nothing is agreed yet
    bool                       m_IsMaster       = false;  // as it was when they met: a lost line makes the other one master
    bool                       m_HasLoaded      = false;
    bool                       m_IsCancelled    = false;  // by the player

    static inline SearchTerms s_Terms;
};
