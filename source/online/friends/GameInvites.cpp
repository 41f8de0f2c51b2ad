/*
 * Runs both sides of an invitation to a private match. m_CurrentInvitationData holds the open
 * invitation, and m_IsOwn tells whether the player sent it. For the inviter, Invite sends it,
 * OnAnswered moves friends from m_Invited to m_Accepted, and OnFrame then enters the room or
 * withdraws. For the invited player, OnInvited and ShowInvite lead to the question, and
 * OnGameInviteResponse answers and follows into the room. Both sides look for the menu again
 * before they open the match, because another one may have begun meanwhile.
 */
#include "online/friends/GameInvites.h"

#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "online/friends/DialogView.h"
#include "online/friends/FriendsManager.h"
#include "online/ranked/RankedTeams.h"
#include "online/rooms/KeyGenerator.h"
#include "online/session/MLManager.h"
#include "online/session/OnlineScreens.h"
#include "online/tours/EntryFees.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "user/loading/UILoadingScreen.h"

#include <fmt/format.h>

using Defines::MatchType;

REFLECT(GameInvites)
{}

namespace
{
constexpr int   AnyGround     = -1;
constexpr float LongestAnswer = GameInviteNotificationView::TTL + 5;  // also the time for the messages there and back
constexpr float TimeForMore   = 5;  // seconds after an invitation, in which another friend can be invited

// The inviting player is the fourth in the room.
constexpr std::size_t MostInvited = 3;

// What the invited player pays. In a match of one against one, only the friend who invites pays.
std::string DescribeFee(const GameInviteData& invite)
{
    const auto type = static_cast<MatchType>(invite.matchType);
    if (type == MatchType::_2PVS2P)
        return fmt::format("It costs {} MC.", GetRoomFee(static_cast<UserRoomType2Pvs2P>(invite.RoomType2P)));
    return type == MatchType::COOP ? fmt::format("It costs {} MP.", GetEntryFee(type)) : "";
}
}

void GameInvites::OnCreate()
{
    MLManager::Instance().GetClient().onEvent.Add(this, &GameInvites::OnEvent);
    EventManager::StartListening(GameEvents::ON_FRIEND_LIST_UPDATED, this, &GameInvites::OnFriendsListUpdated);
}

bool GameInvites::GetIsInMatch()
{
    // Relies on the order of MLState: the values from kMatchMaking up to, but not including,
    // kGameEnd count as a match.
    const MLState state = MLManager::Instance().GetLocalUserState();
    return state >= MLState::kMatchMaking && state < MLState::kGameEnd;
}

// Null means that the player can't be taken to a match now. The callers then refuse the invitation
// or withdraw their own.
IUIStateMachine* GameInvites::FindMenu()
{
    // While a match against the computer loads, the menu is still there below the loading screen.
    if (GetIsInMatch() || GameObject::FindFirst<UILoadingScreen>())
        return nullptr;
    auto* menu = dynamic_cast<Orvel::UI::StateMachine*>(ResuableUIContainer::GetStateMachine());
    // An eleven with changes that aren't saved yet can't be left.
    return menu && menu->GetHasScreen("RankedMatchUpView") && OnlineScreens::GetMayLeave(*menu) ? menu : nullptr;
}

void GameInvites::Invite(const FriendDatum& invitee, MatchType type, int overs, int roomType)
{
    RoomClient& client = MLManager::Instance().GetClient();
    // An open invitation blocks a new one, unless another friend is asked into the same room of
    // two against two.
    if (m_CurrentInvitationData && !GetHasRoomFor(invitee.friendUID, type, roomType))
        return;
    // Further friends get the room code of the first invitation, so that all meet in one room.
    const GameInviteData invite{ .inviterUID   = client.GetUser(),
                                 .inviteeUID   = invitee.friendUID,
                                 .gameID       = m_CurrentInvitationData
                                                     ? m_CurrentInvitationData->gameID
                                                     : GetRoomName(KeyGenerator::GenerateRandomKey(LettersOfRoomCode), type),
                                 .currentState = static_cast<int>(GameInviteState::SendInvite),
                                 .matchType    = static_cast<int>(type),
                                 .RoomType2P   = roomType };
    // Nothing is stored until the message is on its way, so a failure leaves earlier invitations
    // as they were.
    if (!client.Tell(invitee.friendUID, WriteJson(invite)))
        return Toasts::Raise("UNABLE TO REACH SERVER");
    // For a further friend only inviteeUID differs from the stored invitation, and Withdraw sets
    // that anew for each friend.
    m_CurrentInvitationData = invite;
    m_IsOwn                 = true;
    m_Overs                 = overs;
    // Each further invitation starts the 15 seconds again for the whole group.
    m_SecondsLeft           = LongestAnswer;
    m_Invited.push_back(invitee.friendUID);
    // No waiting dialog here: the player can go on inviting.
    if (type == MatchType::_2PVS2P)
        return Toasts::Raise("Invitation sent. You can invite three friends");
    ResuableUIContainer::Show<DialogView>()->SetState("WAITING FOR FRIEND TO ACCEPT CHALLENGE...", [this] { Withdraw(); });
}

bool GameInvites::GetIsInvited(const std::string& user) const
{
    return std::ranges::count(m_Invited, user) + std::ranges::count(m_Accepted, user) > 0;
}

// Only for two against two, if this room already has invitations
bool GameInvites::GetHasRoomFor(const std::string& user, MatchType type, int roomType) const
{
    // The caller must have checked that m_CurrentInvitationData is set. Those who accepted take a
    // place too: two waiting and one accepted make three, and the next friend is refused. One who
    // declined is in neither list and can be asked again.
    return m_IsOwn && type == MatchType::_2PVS2P && m_CurrentInvitationData->matchType == static_cast<int>(type) &&
           m_CurrentInvitationData->RoomType2P == roomType && !GetIsInvited(user) &&
           m_Invited.size() + m_Accepted.size() < MostInvited;
}

void GameInvites::Withdraw()
{
    if (!m_CurrentInvitationData || !m_IsOwn)
        return;
    // Copied because Forget empties the originals. Friends who have accepted must be told as well,
    // since they may already be looking for the room.
    GameInviteData           invite  = *m_CurrentInvitationData;
    std::vector<std::string> friends = m_Invited;
    friends.insert(friends.end(), m_Accepted.begin(), m_Accepted.end());
    Forget();
    invite.currentState = static_cast<int>(GameInviteState::MatchCancelled);
    for (const std::string& user : friends)
    {
        // The receiver's ReadGameInvite drops a cancellation that doesn't name him as the invitee,
        // so one text can't serve all.
        invite.inviteeUID = user;
        MLManager::Instance().GetClient().Tell(user, WriteJson(invite));
    }
}

void GameInvites::Forget()
{
    // m_IsOwn keeps its old value, so it means something only while m_CurrentInvitationData is
    // set.
    m_CurrentInvitationData.reset();
    m_Invited.clear();
    m_Accepted.clear();
    ResuableUIContainer::Hide<DialogView>();
    FriendsManager::Instance().onChanged.Call();  // the invited players can be invited again
}

// The news that an invitation was withdrawn may arrive before the search for the friend's room has begun.
void GameInvites::LeaveCalledOffRoom()
{
    MatchSearch& search = MLManager::Instance().GetSearch();
    // m_FollowedInvite can be read here because m_IsCalledOff is only set when it has a value. The
    // flag stays until the search for that very room runs; a search for another room goes on
    // undisturbed.
    if (!m_IsCalledOff || !search.GetIsSearching() || search.GetRoom() != m_FollowedInvite->gameID)
        return;
    search.Cancel();
    m_IsCalledOff = false;
}

void GameInvites::OnFrame()
{
    LeaveCalledOffRoom();
    if (!m_CurrentInvitationData || !m_IsOwn)
        return;
    m_SecondsLeft -= MLManager::Instance().GetRealSeconds();
    // Complete means that no answer is outstanding and nobody else is expected. In a match of two
    // against two, that is when three have accepted or fewer than 15 - 5 = 10 seconds are left, so
    // more than 5 have passed since the last invitation. Other matches need only the one answer.
    const bool isComplete =
        m_Invited.empty() && (m_SecondsLeft < LongestAnswer - TimeForMore || m_Accepted.size() == MostInvited ||
                              m_CurrentInvitationData->matchType != static_cast<int>(MatchType::_2PVS2P));
    // When the time is up, one accepted friend is enough to open the room, even if others haven't
    // answered.
    if (!m_Accepted.empty() && (isComplete || m_SecondsLeft <= 0))
    {
        EnterOwnRoom();
        return;
    }
    if (m_SecondsLeft > 0)
        return;
    // Nobody has accepted at this point, so the whole invitation ends.
    Withdraw();
    Toasts::Raise("Your friend doesn't answer");
}

bool GameInvites::EnterOwnRoom()
{
    if (!m_CurrentInvitationData || !m_IsOwn)
        return false;
    // A copy, because both Withdraw and Forget clear the stored invitation before its values are
    // used below.
    const GameInviteData invite = *m_CurrentInvitationData;
    const auto           type   = static_cast<MatchType>(invite.matchType);
    IUIStateMachine*     menu   = FindMenu();
    if (!menu)  // another match has begun before the friend answered
    {
        Withdraw();
        Toasts::Raise("You're in another match. We've told your friends.");
        return true;
    }
    // Forget and not Withdraw: the friends are on their way and must not get a cancellation.
    Forget();
    // opensRoom is set on this side; OnGameInviteResponse leaves it out for the same room. In two
    // against two, `rank` carries the room type.
    OnlineScreens::OpenMatchUp(*menu, { .type      = type,
                                        .overs     = m_Overs,
                                        .rank      = type == MatchType::_2PVS2P ? invite.RoomType2P : AnyGround,
                                        .room      = invite.gameID,
                                        .opensRoom = true });
    return true;
}

void GameInvites::OnEvent(const RoomEvent& event)
{
    const auto* text = std::get_if<std::string>(&event.payload);
    // The writer of the text is event.user, not event.sender, which has to be 0 here.
    if (event.code != MLEventCodes::kGameInviteEvent || event.sender != 0 || !text)
        return;
    const auto invite = ReadGameInvite(*text, event.user, MLManager::Instance().GetClient().GetUser());
    if (!invite)
        return;
    const bool isCurrent = m_CurrentInvitationData && m_CurrentInvitationData->gameID == invite->gameID;
    // Newer news about the same room replaces the held invitation. A cancellation thus drops it
    // before it is ever shown, and a repeated invitation is held again by OnInvited if need be.
    if (m_UnlistedInvite && m_UnlistedInvite->gameID == invite->gameID)
        m_UnlistedInvite.reset();
    // After invitations and answers to the player's own one, only a cancellation still matters. It
    // closes the open question, or marks the room that the player already follows, which
    // LeaveCalledOffRoom then leaves in a later frame.
    if (invite->GetState() == GameInviteState::SendInvite)
        OnInvited(*invite);
    else if (isCurrent && m_IsOwn)
        OnAnswered(*invite);
    else if (invite->GetState() != GameInviteState::MatchCancelled)
        return;
    else if (isCurrent)
    {
        m_CurrentInvitationData.reset();
        ResuableUIContainer::Hide<GameInviteNotificationView>();
    }
    else if (m_FollowedInvite && m_FollowedInvite->gameID == invite->gameID && m_FollowedInvite->inviterUID == event.user)
        m_IsCalledOff = true;
}

// Sends the invitation back with only its state changed. The ids stay in place, as ReadGameInvite
// expects of an answer.
void GameInvites::Answer(const GameInviteData& invite, GameInviteState state)
{
    GameInviteData answer = invite;
    answer.currentState   = static_cast<int>(state);
    MLManager::Instance().GetClient().Tell(invite.inviterUID, WriteJson(answer));
}

// The server only passes on messages of friends. If the sender isn't in the list, it may be older than the friendship, or not
// loaded yet.
void GameInvites::OnInvited(const GameInviteData& invite)
{
    if (FriendsManager::Instance().IsFriend(invite.inviterUID))
        return ShowInvite(invite);
    // Held before Refresh, so that OnFriendsListUpdated finds it however soon the list comes. Only
    // the latest one is held.
    m_UnlistedInvite = invite;
    m_UnlistedAt     = Clock::Get().GetRealSeconds();
    FriendsManager::Instance().Refresh();
}

void GameInvites::OnFriendsListUpdated()
{
    // The server passes on no answer to somebody who isn't a friend any more.
    if (m_CurrentInvitationData && !m_IsOwn && !FriendsManager::Instance().IsFriend(m_CurrentInvitationData->inviterUID))
    {
        m_CurrentInvitationData.reset();
        ResuableUIContainer::Hide<GameInviteNotificationView>();
    }
    // The list may arrive after the friend has withdrawn the invitation.
    const auto invite = std::exchange(m_UnlistedInvite, {});
    if (invite && Clock::Get().GetRealSeconds() - m_UnlistedAt < GameInviteNotificationView::TTL)
        ShowInvite(*invite);
}

// Friends may invite each other at the same moment. Nobody has refused then: the first by id opens the room, the other follows,
// or is asked if he wanted another kind of match.
bool GameInvites::MeetHalfway(const GameInviteData& invite)
{
    const bool isMutual = m_CurrentInvitationData && m_IsOwn && std::ranges::count(m_Invited, invite.inviterUID) > 0;
    // `invite` names this player as the invitee. If "a" and "b" invite each other, "a" gets true
    // here and just keeps his own invitation, while "b" goes on below. If the invitations didn't
    // cross, false lets ShowInvite ask as usual.
    if (!isMutual || invite.inviteeUID < invite.inviterUID)
        return isMutual;
    const bool isSame =
        m_CurrentInvitationData->matchType == invite.matchType && m_CurrentInvitationData->RoomType2P == invite.RoomType2P;
    // Must come before the new invitation is stored, which would overwrite the one to cancel. It
    // also leaves m_CurrentInvitationData empty; otherwise ShowInvite would turn down the friend's
    // different match as busy.
    Withdraw();
    if (!isSame)
        return false;
    m_CurrentInvitationData = invite;
    m_IsOwn                 = false;
    // Takes the same way as a pressed button, so the checks of menu and cost still apply.
    OnGameInviteResponse(GameInviteNotificationView::Answer::Accepted);
    return true;
}

void GameInvites::ShowInvite(const GameInviteData& invite)
{
    if (MeetHalfway(invite))
        return;
    const FriendDatum* inviter = FriendsManager::Instance().GetFriendDataFromID(invite.inviterUID);
    if (!inviter)
        return Answer(invite, GameInviteState::RejectedInvite);
    if (m_CurrentInvitationData || !FindMenu())
        return Answer(invite, GameInviteState::InviteTimedout);  // the player plays alone, or has another invitation
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (!team || team->mc < GetRoomFee(static_cast<UserRoomType2Pvs2P>(invite.RoomType2P)))
        return Answer(invite, GameInviteState::RejectedInvite_2pEconomy);
    // Stored before the question appears, because the response reads it and OnEvent needs its
    // gameID to recognise a cancellation.
    m_CurrentInvitationData = invite;
    m_IsOwn                 = false;
    ResuableUIContainer::Show<GameInviteNotificationView>()->UpdateView(
        inviter->friendName, GetInviteMessage(invite), DescribeFee(invite),
        [this](GameInviteNotificationView::Answer answer) { OnGameInviteResponse(answer); });
}

bool GameInvites::CheckCanFollow(MatchType type, int room)
{
    // Stops at the first check that fails, so the later ones don't run.
    return CheckEleven(type) && (type != MatchType::COOP || CheckEntryFee(type, "You don't have enough MP for this match.")) &&
           (type != MatchType::_2PVS2P || CheckRoomFee(static_cast<UserRoomType2Pvs2P>(room)));
}

void GameInvites::OfferMatch(IUIStateMachine& menu, SearchTerms match)
{
    std::string question = "Your friend is waiting for a match of one against one.";
    if (match.type == MatchType::COOP)
        question = fmt::format("Your friend is waiting for a co-op match. It costs {} MP.", GetEntryFee(match.type));
    else if (match.type == MatchType::_2PVS2P)
        question = fmt::format("Your friend is waiting for a match of two against two. It costs {} MC.",
                               GetRoomFee(static_cast<UserRoomType2Pvs2P>(match.rank)));
    // Cuts off an ending that the code may have and adds the right one: "k3m9za" becomes
    // "k3m9zaco" for co-op, and "k3m9zaco" becomes "k3m9za" for the other types.
    match.room = GetRoomName(match.room.substr(0, LettersOfRoomCode), match.type);
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Play with friends")
        .SetDescription(question)
        .SetButton("JOIN",
                   [&menu, match] {
                       // Checked when JOIN is pressed, because the player's means may change while
                       // the popup is open. The popup holds only a reference to the menu, which
                       // must outlive it.
                       if (CheckCanFollow(match.type, match.rank))
                           OnlineScreens::OpenMatchUp(menu, match);
                   })
        .SetButton("NO")
        .Show();
}

void GameInvites::OnGameInviteResponse(GameInviteNotificationView::Answer answer)
{
    using enum GameInviteNotificationView::Answer;
    if (!m_CurrentInvitationData)
        return;
    // Emptied first, so that this invitation is answered once and no longer blocks others.
    const GameInviteData invite = *std::exchange(m_CurrentInvitationData, {});
    IUIStateMachine*     menu   = FindMenu();
    // CheckCanFollow stands last and doesn't run for a refusal, a timeout or a busy player.
    // Somebody who accepts but can't come sends InviteTimedout, so his friend reads that he can't
    // answer now, not that he refused.
    if (answer != Accepted || !menu || !CheckCanFollow(static_cast<MatchType>(invite.matchType)))
        return Answer(invite, answer == Declined ? GameInviteState::RejectedInvite : GameInviteState::InviteTimedout);
    Answer(invite, GameInviteState::AcceptedInvite);
    // Kept beyond the answer, so that OnEvent can still match a later cancellation to this room.
    m_FollowedInvite = invite;
    // A mark left from an earlier room would cancel the search that starts now.
    m_IsCalledOff    = false;
    OnlineScreens::OpenMatchUp(
        *menu, { .type = static_cast<MatchType>(invite.matchType), .rank = invite.RoomType2P, .room = invite.gameID });
}

void GameInvites::OnAnswered(const GameInviteData& answer)
{
    // Nothing erased means that this player wasn't asked or has already answered, so a repeated
    // answer can't count him twice.
    if (std::erase(m_Invited, answer.inviteeUID) == 0)
        return;
    if (answer.GetState() == GameInviteState::AcceptedInvite)
    {
        Toasts::Raise("Invitation accepted");
        return m_Accepted.push_back(answer.inviteeUID);  // handled in the next frame
    }
    // A friend who hasn't seen the invitation hasn't rejected it.
    if (answer.GetState() == GameInviteState::RejectedInvite_2pEconomy)
        Toasts::Raise("Your friend doesn't have enough MC for this room");
    else
        Toasts::Raise(answer.GetState() == GameInviteState::InviteTimedout ? "Your friend can't answer now"
                                                                           : "Invitation Rejected");
    EventManager::TriggerEvent(GameEvents::ON_INVITE_REJECTED);
    // The last refusal ends the invitation. Nobody is left to be told, so Forget is enough.
    if (m_Invited.empty() && m_Accepted.empty())
        return Forget();
    // Others are still waiting or have accepted, so the invitation goes on, and the friend who
    // declined can be asked again.
    FriendsManager::Instance().onChanged.Call();
}
