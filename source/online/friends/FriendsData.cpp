/*
 * Merges friend lists by id and orders them by status.
 */
#include "online/friends/FriendsData.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(FriendStatus, OFFLINE, ONLINE, INMATCH)

void FriendDatum::SetFriendStatus(FriendStatus newStatus, const std::string& roomName)
{
    OnFriendStatusChanged.Call({ status, newStatus });
    status          = newStatus;
    currentRoomName = roomName;
}

void FriendsData::ConcatWithoutDuplicates(const FriendsData& others)
{
    // An id that occurs twice in `others` ends up once, with its later entry.
    for (const FriendDatum& other : others.datumList)
        if (const auto same = std::ranges::find(datumList, other.friendUID, &FriendDatum::friendUID); same != datumList.end())
            *same = other;
        else
            datumList.push_back(other);
}

void FriendsData::sort()
{
    // Ascends by enum value: OFFLINE first, then ONLINE, and INMATCH last.
    std::ranges::stable_sort(datumList, {}, &FriendDatum::status);
}
