#pragma once

#include "online/friends/FriendsData.h"

#include <memory>

struct BackendAnswer;

// Loads the player's friends and where they are from the server, and passes them to all listeners. Two players are friends once
// each has asked the other, or after a friendly match.
class SocialFriendsHelper : public IFriendsListUpdater
{
public:
    void FetchFriendsList() override;
    void UpdateFriendsList(const FriendsData& friendsData) override;  // throws: the server keeps the list
    void AddFriendListUpdatedListener(IFriendDataUpdatedListener& listener) override;
    void RemoveFriendListUpdatedListener(IFriendDataUpdatedListener& listener) override;

    const FriendsData* GetFriends() const { return m_FriendsData.get(); }  // null before the first answer

private:
    void TakeFriends(const BackendAnswer& answer);

    std::shared_ptr<FriendsData>             m_FriendsData;
    std::vector<IFriendDataUpdatedListener*> m_Listeners;
    std::shared_ptr<int>                     m_Life = std::make_shared<int>();  // answers may arrive after its end
};
