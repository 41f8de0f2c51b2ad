#include "online/friends/FriendsData.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(FriendStatus, OFFLINE, ONLINE, INMATCH)

void FriendsData::sort()
{
    std::ranges::stable_sort(datumList, {}, &FriendDatum::status);
}
