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

// Brings the players of a match with partners together, and takes them into it. What its kinds differ in is how both sides come to
// their teams.
class TeamMatchUpView : public Orvel::UI::AnimatableState
{
    REFLECTED(TeamMatchUpView);

public:
    static void Open(IUIStateMachine& menu, const SearchTerms& terms);

protected:
    struct Sides
    {
        SharedTeam own, opponent;
    };

    virtual void                 BeginAgreement() = 0;  // all players are here
    virtual void                 TakeChoice(const SeatedPlayer& sender, const Protocol::Table& data) = 0;  // of a team
    virtual std::optional<Sides> GetSides() const                                                    = 0;  // none yet

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickBack() override;

    static const SearchTerms& GetTerms() { return s_Terms; }
    static bool               GetIsMaster();  // the player with the lowest number: he decides for all
    const SharedTeam*         FindTeam(const SeatedPlayer* player) const;
    void                      SetTerms(const OnlineTerms& terms);  // the master's, and sent to the others
    void                      SetStatus(std::string_view status);

private:
    void ShowSeats();
    void ShowTime();
    void LetOthersIn();
    void UpdateStatus();
    void OnMLEvent(const MLEventData& news);
    void OnEvent(const RoomEvent& event);
    void OnForfeit(bool isWon);
    void OnTerminated(bool isWanted);
    void StartMatch(const Sides& sides);
    void Leave(std::string_view message);

    std::vector<Handle<SeatCard>> m_Seats;  // the player's own first, then his partner's
    Handle<Text>                  m_Status;
    Handle<Text>                  m_TimerText;
    Handle<GameObject>            m_InviteFriendPanel;
    Handle<Text>                  m_InviteFriendRoomCode;

    std::map<std::string, SharedTeam> m_Teams;  // of each player, by user
    std::optional<OnlineTerms>        m_Terms;
    std::size_t                       m_ShownPlayers   = 0;
    float                             m_SecondsToAgree = -1;  // below 0: somebody is still missing
    float                             m_SecondsToMatch = -1;  // below 0: nothing is agreed yet
    float                             m_SecondsAlone   = 0;   // that a friends' room has waited for the last ones
    bool                              m_HasLoaded      = false;
    bool                              m_IsCancelled    = false;  // by the player

    static inline SearchTerms s_Terms;
};
