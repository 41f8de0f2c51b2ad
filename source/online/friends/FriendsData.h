#pragma once

#include <string>
#include <vector>

enum class FriendStatus { OFFLINE = 0, ONLINE = 1, INMATCH = 2 };

struct FriendDatum
{
    std::string  friendUID;  // the account's id
    std::string  profilePicURL;
    std::string  friendName;
    std::string  friendCode;  // a room that he opens for friends has it as its name
    std::string  playfabID;
    int          leaderboardPosition = 0;
    FriendStatus status              = FriendStatus::OFFLINE;
    std::string  currentRoomName;  // none outside a match
};

struct FriendsData
{
    std::vector<FriendDatum> datumList;

    void sort();  // by status; the order within one stays
};

class IFriendDataUpdatedListener
{
public:
    virtual ~IFriendDataUpdatedListener()                                    = default;
    virtual void OnFriendsListUpdatedHandler(const FriendsData& friendsData) = 0;
};
