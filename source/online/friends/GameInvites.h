#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/GameInvite.h"
#include "online/friends/GameInviteNotificationView.h"
#include "online/session/MatchSearch.h"

class IUIStateMachine;
struct FriendDatum;
struct RoomEvent;

// Invitations to private matches, from friend to friend. Only one that is accepted ever leads to a room. Where two play against two,
// several friends may be invited into one.
class GameInvites : public Manager<GameInvites>
{
    REFLECTED(GameInvites);

public:
    // The length is the inviter's choice, and where two play against two, the room.
    void Invite(const FriendDatum& invitee, Defines::MatchType type, int overs, int roomType = 0);
    bool GetIsInvited(const std::string& user) const;
    // The player waits for his invited friends in their room. Whoever accepts later still finds him. False: he has invited nobody.
    bool EnterOwnRoom();
    void Withdraw();  // what he has sent, if he has

    // The menu from which a private match can be entered now. None while the player is busy with another one.
    static IUIStateMachine* FindMenu();
    static bool             GetIsInMatch();  // online, or on the way into one

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnEvent(const RoomEvent& event);
    void OnInvited(const GameInviteData& invite);
    void OnFriendsListUpdated();
    void ShowInvite(const GameInviteData& invite);
    void OnAnswered(const GameInviteData& answer);
    void OnGameInviteResponse(GameInviteNotificationView::Answer answer);
    void Answer(const GameInviteData& invite, GameInviteState state);
    bool GetHasRoomFor(const std::string& user, Defines::MatchType type, int roomType) const;
    void Forget();
    void LeaveCalledOffRoom();

    std::optional<GameInviteData> m_CurrentInvitationData;  // shown, or sent and not answered yet
    std::optional<GameInviteData> m_UnlistedInvite;         // of a friend who isn't in the list yet
    double                        m_UnlistedAt  = 0;        // real seconds
    bool                          m_IsOwn       = false;
    int                           m_Overs       = 2;
    float                         m_SecondsLeft = 0;  // that the friends have
    std::vector<std::string>      m_Invited;          // who hasn't answered yet
    std::vector<std::string>      m_Accepted;
    std::optional<GameInviteData> m_FollowedInvite;       // accepted: it leads into the inviter's room
    bool                          m_IsCalledOff = false;  // he won't come there
};
