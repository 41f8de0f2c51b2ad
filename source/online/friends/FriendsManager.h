#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/SocialFriendsHelper.h"

#include <string>
#include <vector>

struct FriendsInvitationData;
struct RoomEvent;

// What friends type to find the player, or the room that he opens for them. Empty without an account.
std::string GetOwnCode();

// Who the player's friends are, where they are now, and who asks to become one. The server keeps all of it.
class FriendsManager : public Manager<FriendsManager>, public IFriendDataUpdatedListener
{
    REFLECTED(FriendsManager);

public:
    // The line to the rooms, through which friends see the player and reach him. Without a server nothing happens.
    void GoOnline();
    void Refresh();

    // By id, or by the short code that every player has. Also accepts a request.
    void RequestFriend(const std::string& idOrCode);
    void RemoveFriend(const std::string& user);  // or declines a request

    const FriendsData&                        GetFriends() const { return m_FriendsData; }
    const std::vector<FriendsInvitationData>& GetRequests() const { return m_Requests; }
    const FriendDatum*                        GetFriendDataFromID(const std::string& user) const;
    bool                                      IsFriend(const std::string& user) const { return GetFriendDataFromID(user); }

    Listeners<> onChanged;

    void OnFriendsListUpdatedHandler(const FriendsData& friendsData) override;

protected:
    void OnCreate() override;

private:
    void Forget();
    void ShareName();
    void FetchRequests();
    void OnEvent(const RoomEvent& event);

    SocialFriendsHelper                m_Helper;
    FriendsData                        m_FriendsData;
    std::vector<FriendsInvitationData> m_Requests;
    std::string                        m_SharedName;
};
