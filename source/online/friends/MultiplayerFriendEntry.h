#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Image;
class Text;
struct FriendDatum;
struct FriendsInvitationData;

// A row in the list of friends: a friend, or a player who asks to become one.
class MultiplayerFriendEntry : public Component
{
    REFLECTED(MultiplayerFriendEntry);

public:
    void Set(const FriendDatum& datum);
    void Set(const FriendsInvitationData& request);

private:
    void Invite();
    void JoinRoom();
    void Accept();
    void Remove();
    void ShowName(const std::string& user, const std::string& name);

    Handle<Text>       m_FriendName;
    Handle<Text>       m_FriendStatusLabel;
    Handle<Image>      m_Lamp;
    Handle<GameObject> m_InviteButton;
    Handle<GameObject> m_JoinButton;
    Handle<GameObject> m_AcceptButton;

    std::string m_FriendId;
    bool        m_IsRequest = false;
};
