#pragma once

#include "online/match/OnlineMatchStart.h"
#include "online/session/MatchSearch.h"
#include "ui/framework/AnimatableState.h"

struct MLEventData;
struct RoomEvent;
class Text;

// Searches for the other players of an online match. When they have met, nobody can leave any more, and each device tells the
// others its team.
class MatchUpScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(MatchUpScreen);

protected:
    void OnShow() override;  // begins the search for `s_Terms`
    void OnHide() override;
    void OnClickBack() override;

    virtual void             Prepare() {}  // just before the search begins
    virtual void             OnMet();
    virtual void             OnEvent(const RoomEvent& event) = 0;
    virtual void             OnPlayerLeft()                  = 0;
    virtual void             OnTerminated(bool isWanted);
    virtual void             OnNobodyFound(bool isWanted) { Leave(DescribeEnd(isWanted)); }
    virtual void             Leave(std::string_view message)                      = 0;
    virtual std::string_view DescribeSearch(RankBasedMatchmakingState step) const = 0;  // empty: as before
    virtual std::string_view DescribeEnd(bool isWanted) const                     = 0;  // why nobody was found

    void ShowInvitation(bool isShown);  // the code or link with which friends find the room
    void SetStatus(std::string_view words);
    void WaitForAnswers();  // of the players who have met; leaves if they take too long

    static std::string DescribeMerits();  // empty for a player who has lost none

    bool        GetHasMet() const { return m_SecondsToAgree >= 0; }
    static bool GetIsWithFriend() { return !s_Terms.room.empty(); }

    std::optional<SharedTeam> m_OwnTeam;
    bool                      m_HasLoaded   = false;  // the match takes over
    bool                      m_IsCancelled = false;  // the player has cancelled

    static inline SearchTerms s_Terms;

private:
    void ShowStatus();
    void OnMLEvent(const MLEventData& news);
    void OnForfeit(bool isWon);

    Handle<Text>       m_Status;
    Handle<GameObject> m_InviteFriendPanel;
    float              m_SecondsToAgree = -1;  // below 0: a player is still missing
};
