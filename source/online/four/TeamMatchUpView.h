#pragma once

#include "online/match/OnlineMatchStart.h"
#include "online/session/MatchSearch.h"
#include "ui/framework/AnimatableState.h"

#include <map>

struct MLEventData;
struct RoomEvent;
struct SeatedPlayer;
class SeatCard;
class Text;

// Finds the players for a match with partners, and then opens its set-up.
class TeamMatchUpView : public Orvel::UI::AnimatableState
{
    REFLECTED(TeamMatchUpView);

public:
    // The type of the match gives its length and the number of players.
    static void Open(IUIStateMachine& menu, const SearchTerms& terms);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickBack() override;

private:
    const SharedTeam* FindTeam(const SeatedPlayer& player) const;
    bool              GetHasAllTeams() const;
    void              SetStatus(std::string_view status);
    void              ShowSeats();
    void              ShowTime();
    void              LetOthersIn();
    void              UpdateStatus();
    void              OnMLEvent(const MLEventData& news);
    void              OnEvent(const RoomEvent& event);
    void              OnForfeit(bool isWon);
    void              OnTerminated(bool isWanted);
    void              SetUpMatch();
    void              Leave(std::string_view message);

    std::vector<Handle<SeatCard>> m_Seats;  // the player's own first, then the partner's
    Handle<Text>                  m_Status;
    Handle<Text>                  m_TimerText;
    Handle<GameObject>            m_InviteFriendPanel;

    std::map<std::string, SharedTeam> m_Teams;                // of each player, by user
    std::size_t                       m_ShownPlayers   = 0;   // 0: the player isn't in a room yet
    float                             m_SecondsToAgree = -1;  // below 0: a player is still missing
    float                             m_SecondsToSetUp = -1;  // below 0: not all teams are known yet
    float                             m_SecondsAlone   = 0;   // while friends are still missing
    bool                              m_HasLoaded      = false;
    bool                              m_IsCancelled    = false;  // the player has cancelled

    static inline SearchTerms s_Terms;
};

// Two partners against the computer
class CoopMatchUpRandomView : public TeamMatchUpView
{
    REFLECTED(CoopMatchUpRandomView);
};

// Two against two
class Mode2Pvs2PMatchUpView : public TeamMatchUpView
{
    REFLECTED(Mode2Pvs2PMatchUpView);
};
