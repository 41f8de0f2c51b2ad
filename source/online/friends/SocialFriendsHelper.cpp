#include "online/friends/SocialFriendsHelper.h"

#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "online/backend/Backend.h"

#include <stdexcept>

namespace
{
struct FriendPicture
{
    struct Data
    {
        std::string url;
    };

    Data data;
};

struct FoundFriend
{
    std::string                  id;
    std::string                  name;
    std::string                  code;
    std::optional<FriendPicture> picture;
    bool                         online = false;
    std::string                  room;
    int                          waitsFor = 0;
    int                          rank     = 0;
};

struct FoundFriends
{
    std::vector<FoundFriend> data;
};

FriendDatum ToFriend(const FoundFriend& found)
{
    if (found.name.empty())
        Log::Warning("Friend name Not found");
    if (found.id.empty())
        Log::Warning("Friend id Not found");
    if (!found.picture)
        LoggerUtil::Log("Picture Not found");
    FriendDatum datum;
    datum.friendUID     = found.id;
    datum.friendName    = found.name;
    datum.friendCode    = found.code;
    datum.profilePicURL = found.picture ? found.picture->data.url : "";
    datum.status = !found.online ? FriendStatus::OFFLINE : found.room.empty() ? FriendStatus::ONLINE : FriendStatus::INMATCH;
    datum.currentRoomName = found.room;
    datum.waitsFor        = found.waitsFor;
    datum.roomType        = found.rank;
    return datum;
}
}

REFLECT(FriendPicture::Data)
{
    FIELD(url);
}
REFLECT(FriendPicture)
{
    FIELD(data);
}
REFLECT(FoundFriend)
{
    FIELD(id);
    FIELD(name);
    FIELD(code);
    FIELD(picture);
    FIELD(online);
    FIELD(room);
    FIELD(waitsFor);
    FIELD(rank);
}
REFLECT(FoundFriends)
{
    FIELD(data);
}

void SocialFriendsHelper::FetchFriendsList()
{
    Backend::Instance().Get("/friends", [this, life = std::weak_ptr(m_Life)](const BackendAnswer& answer) {
        if (!life.expired())
            TakeFriends(answer);
    });
}

void SocialFriendsHelper::TakeFriends(const BackendAnswer& answer)
{
    const auto found = answer.Read<FoundFriends>();
    if (!found)
        return LoggerUtil::Log("The list of friends didn't arrive: " + answer.problem);
    const auto friends = std::make_shared<FriendsData>();
    std::ranges::transform(found->data, std::back_inserter(friends->datumList), &ToFriend);
    m_FriendsData                                       = friends;
    const std::vector<IFriendDataUpdatedListener*> told = m_Listeners;  // a copy, because a listener may remove itself
    for (IFriendDataUpdatedListener* listener : told)
        if (std::ranges::count(m_Listeners, listener) > 0)
            listener->OnFriendsListUpdatedHandler(*friends);
}

void SocialFriendsHelper::UpdateFriendsList(const FriendsData&)
{
    throw std::logic_error("the server keeps the list of friends");
}

void SocialFriendsHelper::AddFriendListUpdatedListener(IFriendDataUpdatedListener& listener)
{
    m_Listeners.push_back(&listener);
}

void SocialFriendsHelper::RemoveFriendListUpdatedListener(IFriendDataUpdatedListener& listener)
{
    if (const auto found = std::ranges::find(m_Listeners, &listener); found != m_Listeners.end())
        m_Listeners.erase(found);
}
