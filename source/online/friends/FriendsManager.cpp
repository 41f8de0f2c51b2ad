/*
 * Keeps a local copy of the friends and the open requests, and sends the player's changes to the
 * server. Refresh starts two independent fetches; each answer replaces its part of the copy whole,
 * then calls onChanged and triggers a global event. Asking and removing never edit the copy
 * themselves: they refresh once the server has answered. A change of login status empties the
 * copy.
 */
#include "online/friends/FriendsManager.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "online/accounts/AccountManager.h"
#include "online/backend/AppService.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "online/friends/DeepLinkHandler.h"
#include "online/friends/GameInvites.h"
#include "online/session/MLManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

REFLECT(FriendsManager)
{}

namespace
{
constexpr int   Done = 200, NoSuchPlayer = 404, ListIsFull = 409;
constexpr float SecondsOfFailure = 2;

struct FriendId
{
    std::string id;
};
}

REFLECT(FriendId)
{
    FIELD(id);
}

std::string GetOwnCode()
{
    const Account* user = Accounts::Instance().GetUser();
    return user ? user->code : "";
}

void FriendsManager::OnCreate()
{
    // Creates both, because they must listen for links, invitations and matches.
    DeepLinkHandler::Instance();
    GameInvites::Instance();
    m_Helper.AddFriendListUpdatedListener(*this);
    // ShareName gives up while there is no account, token or team, so a changed account is a
    // reason to try again.
    Accounts::OnChanged.Add(*this, [this] { ShareName(); });
    // The flag is ignored: each change of login status empties the copy.
    AccountManager::LoginStatusChangeEvent.Add(*this, [this](bool) { Forget(); });
    MLManager::Instance().GetClient().onEvent.Add(this, &FriendsManager::OnEvent);
}

// The friends belong to the old account.
void FriendsManager::Forget()
{
    m_FriendsData = {};
    m_Requests.clear();
    // Otherwise a new account whose team has the same name as the last one sent would not share
    // it.
    m_SharedName.clear();
    onChanged.Call();
}

void FriendsManager::GoOnline()
{
    MLManager::Instance().EstablishConnection();
    ShareName();
}

// Friends see the name of the player's team, like opponents do.
void FriendsManager::ShareName()
{
    const Account*         user = Accounts::Instance().GetUser();
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // With the account name "A" and the team name "B", the first call sends "B" and the second
    // stops at m_SharedName. It is sent again only after the team is renamed or Forget has run.
    if (!user || !team || user->token.empty() || user->name == team->name || m_SharedName == team->name ||
        !CloudSave::Instance().GetIsOwnProgress())
        return;
    m_SharedName = team->name;  // set before the server answers, so that it is sent only once
    AccountManager::Instance().UpdateProfileInfo(team->name);
}

void FriendsManager::Refresh()
{
    m_Helper.FetchFriendsList();
    FetchRequests();
}

void FriendsManager::FetchRequests()
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user)
        return;
    AppService::FetchUserRelations({ user->id },
                                   WhileAlive(*this, [this](const FetchUserFriendsResponse& response, int status) {
                                       // After a failure the requests known so far stay in place,
                                       // and nobody is notified.
                                       if (status != Done)
                                           return;
                                       m_Requests = response.FriendsInvitationDatas;
                                       onChanged.Call();
                                       EventManager::TriggerEvent(GameEvents::ON_INVITE_LIST_UPDATED);
                                   }));
}

// Also takes an empty list: the player may have removed his last friend.
void FriendsManager::OnFriendsListUpdatedHandler(const FriendsData& friendsData)
{
    // Stored before the calls below, because listeners look into the new list at once. GameInvites
    // does so to decide whether a held invitation comes from a friend.
    m_FriendsData = friendsData;
    onChanged.Call();
    EventManager::TriggerEvent(GameEvents::ON_FRIEND_LIST_UPDATED);
}

const FriendDatum* FriendsManager::GetFriendDataFromID(const std::string& user) const
{
    const auto found = std::ranges::find(m_FriendsData.datumList, user, &FriendDatum::friendUID);
    // The pointer leads into m_FriendsData and is invalid once the list is replaced or emptied, so
    // callers must not keep it. An empty id finds nobody, even if an entry has no id.
    return found == m_FriendsData.datumList.end() || user.empty() ? nullptr : &*found;
}

void FriendsManager::RequestFriend(const std::string& idOrCode)
{
    Ask(idOrCode, "Friend Request Sent Successfully", "Error Sending Friend request");
}

void FriendsManager::RequestOpponent(const std::string& user)
{
    Ask(user, "Request Sent Successfully", "Error Sending request");
}

// `sent` and `failed` are kept as bare pointers until the server answers, so they must be string
// literals or live as long.
void FriendsManager::Ask(const std::string& idOrCode, const char* sent, const char* failed)
{
    const Account* user = Accounts::Instance().GetUser();
    if (!user || idOrCode.empty())
        return;
    // Both forms are compared, because the player may type his own code or come here with his own
    // id.
    if (idOrCode == user->id || idOrCode == user->code)
        return Toasts::Raise("This is your own code");

    // Decided now, because m_Requests may be replaced before the answer comes. It only selects the
    // toast; what is sent to the server is the same.
    const bool accepts = std::ranges::count(m_Requests, idOrCode, &FriendsInvitationData::UserId) > 0;
    AppService::CreateOrUpdateUserRelationsController(
        { .senderId = user->id, .sendeeId = idOrCode, .message = fmt::format("{} Has Sent You A Friend Request", user->name) },
        WhileAlive(*this, [this, accepts, sent, failed](int status) {
            switch (status)
            {
            case Done: Toasts::Raise(accepts ? "Added to your friends" : sent); break;
            case NoSuchPlayer: Toasts::Raise("There is no player with this code"); break;
            case ListIsFull: Toasts::Raise("Your list of friends is full"); break;
            default: Toasts::Raise(failed);
            }
            // Also after a failure, since the local copy may be what was out of date.
            Refresh();
        }));
}

void FriendsManager::RemoveFriend(const std::string& user)
{
    // The friend stays in the local list until Refresh brings the new one, so a failed removal
    // needs no undoing.
    Backend::Instance().Post("/friends/delete", FriendId{ user }, WhileAlive(*this, [this](const BackendAnswer& answer) {
                                 if (!answer.GetIsDone())
                                     ResuableUIContainer::Show<Orvel::UI::ServerNotificationView>()->UpdateView(
                                         "UNABLE TO REMOVE FRIEND NOW TRY LATER...", false, SecondsOfFailure);
                                 Refresh();
                             }));
}

// After a friendly match the server makes the two players friends.
void FriendsManager::OnEvent(const RoomEvent& event)
{
    // The same code from any other sender is ignored.
    if (event.code == MLEventCodes::kAutoAddedFriend && event.sender == 0)
        Refresh();
}
