#pragma once

#include "engine/Listeners.h"

#include <string>
#include <vector>

enum class FriendStatus { OFFLINE = 0, ONLINE = 1, INMATCH = 2 };

struct FriendStatusChangeEventArgs
{
    FriendStatus oldStatus = FriendStatus::OFFLINE;
    FriendStatus newStatus = FriendStatus::OFFLINE;
};

struct FriendDatum
{
    Listeners<const FriendStatusChangeEventArgs&> OnFriendStatusChanged;  // called before the change

    std::string  friendUID;  // the account's id
    std::string  profilePicURL;
    std::string  friendName;
    std::string  friendCode;  // also the name of the room that he opens for friends
    std::string  playfabID;
    int          leaderboardPosition = 0;
    FriendStatus status              = FriendStatus::OFFLINE;
    std::string  currentRoomName;  // empty outside a match
    int          waitsFor = 0;     // a Defines::MatchType, while players are missing in his room
    int          roomType = 0;     // of two against two

    void         SetFriendStatus(FriendStatus newStatus, const std::string& roomName);
    FriendStatus GetFriendStatus() const { return status; }
    void         UpdateProfilePicURL(const std::string& address) { profilePicURL = address; }
};

struct FriendsData
{
    std::vector<FriendDatum> datumList;

    void ConcatWithoutDuplicates(const FriendsData& others);  // entries of `others` replace those with the same id
    void sort();                                              // by status; equal ones keep their order
};

class IFriendDataUpdatedListener
{
public:
    virtual ~IFriendDataUpdatedListener()                                    = default;
    virtual void OnFriendsListUpdatedHandler(const FriendsData& friendsData) = 0;
};

class IFriendsListUpdater
{
public:
    virtual ~IFriendsListUpdater()                                                     = default;
    virtual void FetchFriendsList()                                                    = 0;
    virtual void UpdateFriendsList(const FriendsData& friendsData)                     = 0;
    virtual void AddFriendListUpdatedListener(IFriendDataUpdatedListener& listener)    = 0;
    virtual void RemoveFriendListUpdatedListener(IFriendDataUpdatedListener& listener) = 0;
};
