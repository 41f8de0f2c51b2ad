/*
 * Fills one row of the friends list, either from a friend's record or from a request for
 * friendship, and sends its buttons' presses on. The panel reuses rows, so each Set must write
 * every label and button that the other one changes. Inviting and joining go to the panel above
 * the row, which knows the kind of match, while accepting and removing go straight to
 * FriendsManager. All of them act on the id that ShowName stored last.
 */
#include "online/friends/MultiplayerFriendEntry.h"

#include "core/defines/MatchDefines.h"
#include "core/util/Texts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "online/backend/AppServiceRecords.h"
#include "online/friends/FriendsManager.h"
#include "online/friends/GameInvites.h"
#include "online/friends/MultiplayerFriendsPanel.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(MultiplayerFriendEntry)
{
    FIELD(m_FriendName);
    FIELD(m_FriendStatusLabel);
    FIELD(m_Lamp);
    FIELD(m_InviteButton);
    FIELD(m_JoinButton);
    FIELD(m_AcceptButton);
    METHOD(Invite);
    METHOD(JoinRoom);
    METHOD(Accept);
    METHOD(Remove);
}

namespace
{
struct Presence
{
    const char* words;
    Color       lamp;
};

// In the room that he has opened for friends, or in one of two against two, where late friends take the free seats. Other rooms
// wait for the one who was invited.
bool GetIsWaiting(const FriendDatum& datum)
{
    // Each text starts with an empty one, so without the first check a friend with no code would
    // seem to own whatever room he is in.
    const bool isOwn     = !datum.friendCode.empty() && datum.currentRoomName.starts_with(datum.friendCode);
    const bool isForFour = datum.waitsFor == static_cast<int>(Defines::MatchType::_2PVS2P);
    // A friend with code "k3p7wd" in a room whose name starts with "k3p7wd" is waiting for any
    // match except 0. In someone else's room he counts as waiting only if it is for two against
    // two and its name is a plain room code.
    return datum.waitsFor != 0 && (isOwn || (isForFour && GetIsRoomCode(datum.currentRoomName, false)));
}

const char* DescribeMatch(const FriendDatum& datum)
{
    switch (static_cast<Defines::MatchType>(datum.waitsFor))
    {
    case Defines::MatchType::COOP: return "Waiting for you: co-op";
    case Defines::MatchType::_2PVS2P: return "Waiting for you: two against two";
    default: return "Waiting for you";
    }
}

Presence Describe(const FriendDatum& datum)
{
    // Waiting comes before the status, or the row would only say that he is online or in a room
    // and hide that he can be joined.
    if (GetIsWaiting(datum))
        return { DescribeMatch(datum), Color(0.95f, 0.74f, 0.2f, 1) };
    switch (datum.GetFriendStatus())
    {
    case FriendStatus::ONLINE: return { "Online", Color(0.2f, 0.83f, 0.45f, 1) };
    case FriendStatus::INMATCH: return { "In Room", Color(0.3f, 0.65f, 0.95f, 1) };
    default: return { "Offline", Color(0.95f, 0.36f, 0.3f, 1) };
    }
}
}

void MultiplayerFriendEntry::ShowName(const std::string& user, const std::string& name)
{
    // The list moves up when a request is answered. A double tap isn't meant for the next one.
    if (std::exchange(m_FriendId, user) != user)
        PointerWatch::Get().Forget();
    // A friend without a team has no name yet.
    m_FriendName.Get()->SetPlainText(name.empty() ? Extensions::ShortenToSixChar(user) : name);
}

void MultiplayerFriendEntry::Set(const FriendDatum& datum)
{
    ShowName(datum.friendUID, datum.friendName);
    const bool isInvited    = GameInvites::Instance().GetIsInvited(datum.friendUID);
    m_IsRequest             = false;
    const Presence presence = Describe(datum);
    // "Invited" replaces the words only. The lamp still shows the friend's real presence.
    SetWords(m_FriendStatusLabel, isInvited ? "Invited" : presence.words);
    m_Lamp.Get()->SetColor(presence.lamp);
    SetShown(m_JoinButton, GetIsWaiting(datum));
    // A friend who has an invitation open can't be invited again from his row.
    SetShown(m_InviteButton, datum.GetFriendStatus() == FriendStatus::ONLINE && !isInvited);
    SetShown(m_AcceptButton, false);
}

void MultiplayerFriendEntry::Set(const FriendsInvitationData& request)
{
    ShowName(request.UserId, request.Name);
    // Remove reads this to tell a refusal from the end of a friendship.
    m_IsRequest = true;
    SetWords(m_FriendStatusLabel, "Wants to be your friend");
    m_Lamp.Get()->SetColor(Color(0.3f, 0.65f, 0.95f, 1));
    SetShown(m_JoinButton, false);
    SetShown(m_InviteButton, false);
    SetShown(m_AcceptButton, true);
}

void MultiplayerFriendEntry::Invite()
{
    if (auto* panel = GetGameObject().GetInParents<MultiplayerFriendsPanel>())
        panel->Invite(m_FriendId);
}

void MultiplayerFriendEntry::JoinRoom()
{
    if (auto* panel = GetGameObject().GetInParents<MultiplayerFriendsPanel>())
        panel->JoinFriend(m_FriendId);
}

void MultiplayerFriendEntry::Accept()
{
    // Accepting is the same call as asking: a request in return for the one received.
    FriendsManager::Instance().RequestFriend(m_FriendId);
}

void MultiplayerFriendEntry::Remove()
{
    // The id is copied, because the list may refill this row with another user while the popup is
    // open. Capturing the row would then remove the wrong friend.
    const auto remove = [user = m_FriendId] { FriendsManager::Instance().RemoveFriend(user); };
    // Turning down a request loses nothing, so it happens without a question.
    if (m_IsRequest)
        return remove();
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Remove friend")
        .SetDescription("You will no longer be friends. Are you sure?")
        .SetButton("Remove", remove)
        .SetSafeButton("Keep")
        .Show();
}
