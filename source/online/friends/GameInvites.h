#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/GameInvite.h"
#include "online/friends/GameInviteNotificationView.h"
#include "online/session/MatchSearch.h"

class IUIStateMachine;
struct FriendDatum;
struct RoomEvent;

// Invitations to private matches between friends. A player enters the room only if the invitation is accepted. For two against
// two, several friends can be invited to one room.
class GameInvites : public Manager<GameInvites>
{
    REFLECTED(GameInvites);

public:
    // The player who invites chooses the length, and for two against two the room.
    void Invite(const FriendDatum& invitee, Defines::MatchType type, int overs, int roomType = 0);

    // False, with a message to the player, if his team can't play a friend's match of that type. `room` is for two against two.
    static bool CheckCanFollow(Defines::MatchType type, int room = 0);
    // The friend waits in his room for another match than the player has looked for. Asks whether to play that one.
    static void OfferMatch(IUIStateMachine& menu, SearchTerms match);

    bool GetIsInvited(const std::string& user) const;
    // Opens the room in which the player waits for invited friends. Friends who accept later can still join. False if he has
    // invited nobody.
    bool EnterOwnRoom();
    void Withdraw();  // cancels the invitation that the player has sent, if any

    // The menu from which a private match can be entered now. Null if the player is busy with another match.
    static IUIStateMachine* FindMenu();
    static bool             GetIsInMatch();  // in an online match, or about to enter one

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnEvent(const RoomEvent& event);
    void OnInvited(const GameInviteData& invite);
    void OnFriendsListUpdated();
    void ShowInvite(const GameInviteData& invite);
    bool MeetHalfway(const GameInviteData& invite);  // false if the player must still be asked
    void OnAnswered(const GameInviteData& answer);
    void OnGameInviteResponse(GameInviteNotificationView::Answer answer);
    void Answer(const GameInviteData& invite, GameInviteState state);
    bool GetHasRoomFor(const std::string& user, Defines::MatchType type, int roomType) const;
    void Forget();
    void LeaveCalledOffRoom();

    std::optional<GameInviteData> m_CurrentInvitationData;  // received and shown, or sent and not answered yet
    std::optional<GameInviteData> m_UnlistedInvite;         // from a friend who isn't in the list yet
    double                        m_UnlistedAt  = 0;        // real seconds
    bool                          m_IsOwn       = false;
    int                           m_Overs       = 2;
    float                         m_SecondsLeft = 0;  // until the invitation expires
    std::vector<std::string>      m_Invited;          // friends who haven't answered yet
    std::vector<std::string>      m_Accepted;
    std::optional<GameInviteData> m_FollowedInvite;       // accepted by the player, who enters the inviter's room
    bool                          m_IsCalledOff = false;  // the inviter has withdrawn it
};
