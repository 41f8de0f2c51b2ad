#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/GameInvite.h"
#include "online/friends/GameInviteNotificationView.h"
#include "online/session/MatchSearch.h"

class IUIStateMachine;
struct FriendDatum;
struct RoomEvent;

// Invitations to private matches, from friend to friend. Only one that is accepted ever leads to a room.
class GameInvites : public Manager<GameInvites>
{
    REFLECTED(GameInvites);

public:
    // The length is the inviter's choice, and where two play against two, the room.
    void Invite(const FriendDatum& invitee, Defines::MatchType type, int overs, int roomType = 0);

    // Into the friend's room, or into an own one to wait for him.
    static void             OpenMatch(IUIStateMachine& menu, const SearchTerms& terms);
    // The menu from which a private match can be entered now. None while the player is busy with another one.
    static IUIStateMachine* FindMenu();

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
    void Withdraw();
    void Forget();

    std::optional<GameInviteData> m_CurrentInvitationData;  // shown, or sent and not answered yet
    std::optional<GameInviteData> m_UnlistedInvite;         // of a friend who isn't in the list yet
    bool                          m_IsOwn       = false;
    int                           m_Overs       = 2;
    float                         m_SecondsLeft = 0;  // that the friend has
};
