/*
 * Runs the screen for matches with friends, from the kind of match that Open stores to the
 * match-up screen. While it is shown, OnUpdate asks for news at intervals, and Fill writes the
 * rows anew when FriendsManager reports a change. The rows call back into Invite and JoinFriend. A
 * typed code and a friend's room both end in EnterRoom, which takes its terms from the stored kind
 * and replaces only the room, so callers must make sure that the room is of that kind.
 */
#include "online/friends/MultiplayerFriendsPanel.h"

#include "core/events/Toasts.h"
#include "engine/Words.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "online/backend/AppServiceRecords.h"
#include "online/friends/FriendsManager.h"
#include "online/friends/GameInvites.h"
#include "online/friends/MultiplayerFriendEntry.h"
#include "online/session/MLManager.h"
#include "online/session/OnlineScreens.h"
#include "online/tours/EntryFees.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "online/tours/ToursData.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"

using Defines::MatchType;
using Orvel::UI::ServerNotificationView;

REFLECT(MultiplayerFriendsPanel)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_SampleEntry);
    FIELD(m_NoFriends);
    FIELD(m_Fee);
    FIELD(m_OwnCode);
    FIELD(m_FiveOvers);
    FIELD(m_Overs);
    FIELD(m_JoinRoomCodeInputField);
    FIELD(m_JoinRoomButton);
    FIELD(m_FriendCodeField);
    FIELD(m_AddFriendButton);
    METHOD(OnCreateRoomClicked);
    METHOD(OnJoinRoomViaCodeClicked);
    METHOD(OnAddFriend);
    METHOD(OnCopyCode);
}

namespace
{
constexpr float SecondsBetweenRefreshs = 5;
constexpr float SecondsOfWrongCode = 5, SecondsOfLostServer = 2;

// The code was typed by hand, so capitals and spaces are allowed.
std::string ReadCode(const Handle<InputField>& field)
{
    // Works on a copy: the field keeps what the player typed, so "K3P 7WD" stays as it is there
    // and is read as "k3p7wd".
    std::string code = field.Get()->GetText();
    std::erase(code, ' ');
    return ToSmallLetters(code);
}
}

void MultiplayerFriendsPanel::OnInitialize()
{
    m_JoinRoomCodeInputField.Get()->SetLimit(LettersOfRoomCode);
    m_JoinRoomCodeInputField.Get()->onChanged.Add(this, &MultiplayerFriendsPanel::OnFriendCodeValueChanged);
    m_FriendCodeField.Get()->SetLimit(LettersOfRoomCode);
    m_FriendCodeField.Get()->onChanged.Add(this, &MultiplayerFriendsPanel::OnFriendCodeValueChanged);
    const auto pressOnEnter = [this](const Handle<InputField>& field, const Handle<Control>& button) {
        // Enter does what a press of the button would do, and nothing while the button is
        // disabled, so a code that is too short can't be sent this way either.
        field.Get()->onEntered.Add(*this, [button](const std::string&) {
            if (button.Get()->GetIsInteractable())
                button.Get()->Press();
        });
    };
    pressOnEnter(m_JoinRoomCodeInputField, m_JoinRoomButton);
    pressOnEnter(m_FriendCodeField, m_AddFriendButton);
}

void MultiplayerFriendsPanel::Open(IUIStateMachine& menu, const SearchTerms& kind)
{
    // Must be set before the switch, as OnShow reads it to choose what is visible. It is static,
    // so it holds until the next call of Open.
    s_Kind = kind;
    menu.SwitchState<MultiplayerFriendsPanel>();
}

void MultiplayerFriendsPanel::OnShow()
{
    SetShown(m_Overs, GetIsFriendly());
    SetWords(m_Fee, GetIsFriendly() ? DescribeHostFee() : "");  // the screens before name those of other matches
    m_JoinRoomCodeInputField.Get()->SetText("");
    m_FriendCodeField.Get()->SetText("");
    // Brings both buttons in line with the emptied fields, without relying on SetText to raise
    // onChanged.
    OnFriendCodeValueChanged("");
    // Makes the first OnUpdate refresh at once instead of after five seconds.
    m_SecondsToRefresh = 0;
    AnalyticsEvent::Instance().OnChallangeFriendsButtonClick();
    m_WasConnected = false;
    MLManager::Instance().GetClient().onDisconnected.AddOnce(this, &MultiplayerFriendsPanel::OnDisconnected);
    FriendsManager::Instance().onChanged.AddOnce(this, &MultiplayerFriendsPanel::Fill);
    Fill();
}

void MultiplayerFriendsPanel::OnHide()
{
    // Both managers outlive the time that the panel is shown, so what OnShow has registered is
    // taken back here.
    MLManager::Instance().GetClient().onDisconnected.RemoveAll(this);
    FriendsManager::Instance().onChanged.RemoveAll(this);
    GameInvites::Instance().Withdraw();
}

void MultiplayerFriendsPanel::OnClickBack()
{
    AnalyticsEvent::Instance().OnChallangeFriendsPopupAction("close");
    AnimatableState::OnClickBack();
}

// Says it once: the list stays as it was, and the line is opened again.
void MultiplayerFriendsPanel::OnDisconnected(RoomClient::Cause cause)
{
    // The exchange clears the flag whatever the cause. Further failures stay silent until OnUpdate
    // has seen a connection again.
    if (std::exchange(m_WasConnected, false) && cause == RoomClient::Cause::Lost)
        ResuableUIContainer::Show<ServerNotificationView>()->UpdateView("UNABLE TO REACH SERVER", true, SecondsOfLostServer);
}

void MultiplayerFriendsPanel::OnUpdate()
{
    // Only ever sets the flag, because the client may already be disconnected when OnDisconnected
    // asks whether there was a connection to lose.
    m_WasConnected |= MLManager::Instance().GetClient().GetIsConnected();
    // Unscaled time, so that the list is refreshed at the same pace whatever the speed of the
    // game.
    if ((m_SecondsToRefresh -= Clock::Get().GetUnscaledFrameSeconds()) > 0)
        return;
    m_SecondsToRefresh = SecondsBetweenRefreshs;
    // Repeated at each refresh, so that a lost connection is opened again within about five
    // seconds.
    if (!MLManager::Instance().GetIsElsewhere())
        FriendsManager::Instance().GoOnline();
    FriendsManager::Instance().Refresh();
}

void MultiplayerFriendsPanel::Fill()
{
    const FriendsManager& manager = FriendsManager::Instance();
    const auto&           friends = manager.GetFriends().datumList;
    const auto&           asking  = manager.GetRequests();

    m_OwnCode.Get()->SetPlainText(GetOwnCode().empty() ? "– – –" : GetOwnCode());
    MultiplayerFriendEntry& sample = *m_SampleEntry.Get();
    // Rows are only added, never destroyed. A shorter list hides the surplus ones below and a
    // longer one uses them again.
    while (m_FriendEntries.size() < friends.size() + asking.size())
        m_FriendEntries.emplace_back(
            sample.GetGameObject().Clone(sample.GetGameObject().GetParent()).Get<MultiplayerFriendEntry>());
    for (std::size_t i = 0; i < m_FriendEntries.size(); ++i)
    {
        MultiplayerFriendEntry& entry = *m_FriendEntries[i].Get();
        entry.GetGameObject().SetActive(i < friends.size() + asking.size());
        // Requests come first. With two requests and three friends, rows 0 and 1 show the
        // requests, row 2 shows friends[0] and row 4 friends[2], while a sixth row is hidden.
        if (i < asking.size())
            entry.Set(asking[i]);
        else if (i < friends.size() + asking.size())
            entry.Set(friends[i - asking.size()]);
    }
    SetShown(m_NoFriends, friends.empty() && asking.empty());
}

void MultiplayerFriendsPanel::OnFriendCodeValueChanged(const std::string&)
{
    // Checks the length alone, after spaces are removed. Whether it can be a room code is left to
    // JoinRoom, which can tell the player.
    m_JoinRoomButton.Get()->SetIsInteractable(ReadCode(m_JoinRoomCodeInputField).size() == LettersOfRoomCode);
    m_AddFriendButton.Get()->SetIsInteractable(ReadCode(m_FriendCodeField).size() == LettersOfRoomCode);
}

int MultiplayerFriendsPanel::GetOvers() const
{
    // The toggle counts only for one against one. Other matches keep the overs with which the
    // panel was opened.
    return !GetIsFriendly() ? s_Kind.overs : m_FiveOvers.Get()->GetIsOn() ? 5 : 2;
}

void MultiplayerFriendsPanel::Invite(const std::string& user)
{
    // The fee is checked before anything is sent, so a player who can't pay doesn't call a friend
    // into a match.
    if (GetIsFriendly() && !CheckEntryFee(MatchType::FRIENDLY, "You don't have enough MP for this match."))
        return;
    // The friend may have left the list since the row was drawn. Then nobody is invited, and Fill
    // brings the rows up to date.
    if (const FriendDatum* invitee = FriendsManager::Instance().GetFriendDataFromID(user))
        GameInvites::Instance().Invite(*invitee, s_Kind.type, GetOvers(), GetIsFriendly() ? 0 : s_Kind.rank);
    Fill();
}

void MultiplayerFriendsPanel::OnCreateRoomClicked()
{
    // If friends have been invited, their room is the one to open. A new one would leave them
    // waiting elsewhere.
    if (GameInvites::Instance().EnterOwnRoom())
        return;
    // The room is named after the player's own code, so without it there is nothing that a friend
    // could type.
    if (!GetIsFriendly() && GetOwnCode().empty())
        return Toasts::Raise("UNABLE TO REACH SERVER");
    AnalyticsEvent::Instance().OnChallangeFriendsPopupAction("create");
    if (GetIsFriendly())
    {
        // The overs travel in ToursData, since Open takes only the menu and a flag.
        ToursData::Instance().overs = GetOvers();
        return MultiplayerToursMenu::Open(*GetStateMachine(), true);
    }
    SearchTerms terms = s_Kind;
    terms.room        = GetRoomName(GetOwnCode(), s_Kind.type);
    // Sets this player apart from those who come in through EnterRoom, which leaves the flag as
    // the stored kind has it.
    terms.opensRoom   = true;
    OnlineScreens::OpenMatchUp(*GetStateMachine(), terms);
}

void MultiplayerFriendsPanel::OnJoinRoomViaCodeClicked()
{
    JoinRoom(ReadCode(m_JoinRoomCodeInputField));
}

void MultiplayerFriendsPanel::JoinFriend(const std::string& user)
{
    const FriendDatum* host = FriendsManager::Instance().GetFriendDataFromID(user);
    if (!host)
        return;
    const SearchTerms match{ .type = static_cast<MatchType>(host->waitsFor),
                             .rank = host->roomType,
                             .room = host->currentRoomName };
    // The rank matters for two against two only. If the panel is open for one against one and the
    // friend waits for co-op, the types differ, and the player is asked first instead of entering
    // with the wrong terms.
    if (match.type == s_Kind.type && (match.type != MatchType::_2PVS2P || match.rank == s_Kind.rank))
        EnterRoom(host->currentRoomName);
    else
        GameInvites::OfferMatch(*GetStateMachine(), match);
}

void MultiplayerFriendsPanel::JoinRoom(const std::string& code)
{
    // The player's own code is refused as well, because it names the room that he would open
    // himself.
    if (!GetIsRoomCode(code, false) || code == GetOwnCode())
        return ResuableUIContainer::Show<ServerNotificationView>()->UpdateView(
            "INVALID ROOM ID, PLEASE ENTER A CORRECT ROOM ID AND TRY AGAIN", false, SecondsOfWrongCode);
    // The name depends on the type as well as the code, so a typed code leads only to a room for
    // the kind of match chosen here.
    EnterRoom(GetRoomName(code, s_Kind.type));
}

void MultiplayerFriendsPanel::EnterRoom(const std::string& room)
{
    AnalyticsEvent::Instance().OnChallangeFriendsPopupAction("join");
    ResuableUIContainer::Hide<ServerNotificationView>();  // it may still say that the last code was wrong
    SearchTerms terms = s_Kind;
    terms.room        = room;
    OnlineScreens::OpenMatchUp(*GetStateMachine(), terms);
}

void MultiplayerFriendsPanel::OnAddFriend()
{
    FriendsManager::Instance().RequestFriend(ReadCode(m_FriendCodeField));
    m_FriendCodeField.Get()->SetText("");
    // The field is empty again, so its button must be disabled until another full code is typed.
    OnFriendCodeValueChanged("");
}

void MultiplayerFriendsPanel::OnCopyCode()
{
    Machine::Get().SetClipboard(GetOwnCode());
    Toasts::Raise("Code copied to clipboard");
}
