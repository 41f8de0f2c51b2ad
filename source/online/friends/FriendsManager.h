#pragma once

#include "core/singletons/Manager.h"
#include "online/friends/SocialFriendsHelper.h"

#include <string>
#include <vector>

struct FriendsInvitationData;
struct RoomEvent;

// The code with which friends find the player, or the room that he has opened for them. Empty without an account.
std::string GetOwnCode();

// The player's friends, where they are now, and who wants to become one. The server keeps all of it.
class FriendsManager : public Manager<FriendsManager>, public IFriendDataUpdatedListener
{
    REFLECTED(FriendsManager);

public:
    // Connects to the room server, through which friends can see and invite the player. Does nothing without a server.
    void GoOnline();
    void Refresh();

    // By id, or by the short code of a player. Also accepts a request.
    void RequestFriend(const std::string& idOrCode);
    void RequestOpponent(const std::string& user);
    void RemoveFriend(const std::string& user);  // also declines a request

    const FriendsData&                        GetFriends() const { return m_FriendsData; }
    const std::vector<FriendsInvitationData>& GetRequests() const { return m_Requests; }
    const FriendDatum*                        GetFriendDataFromID(const std::string& user) const;
    bool                                      IsFriend(const std::string& user) const { return GetFriendDataFromID(user); }

    Listeners<> onChanged;

    void OnFriendsListUpdatedHandler(const FriendsData& friendsData) override;

protected:
    void OnCreate() override;

private:
    void Ask(const std::string& idOrCode, const char* sent, const char* failed);
    void Forget();
    void ShareName();
    void FetchRequests();
    void OnEvent(const RoomEvent& event);

    SocialFriendsHelper                m_Helper;
    FriendsData                        m_FriendsData;
    std::vector<FriendsInvitationData> m_Requests;
    std::string                        m_SharedName;
};
