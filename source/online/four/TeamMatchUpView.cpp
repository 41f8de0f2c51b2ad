#include "online/four/TeamMatchUpView.h"

#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/four/CoopMatchUpRandomView.h"
#include "online/four/Mode2Pvs2PMatchUpView.h"
#include "online/four/SeatCard.h"
#include "online/friends/GameInvite.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "online/tours/EntryFees.h"
#include "online/tours/ToursData.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Defines::MatchType;
using Protocol::Table;

REFLECT(TeamMatchUpView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Seats);
    FIELD(m_Status);
    FIELD(m_TimerText);
    FIELD(m_InviteFriendPanel);
    FIELD(m_InviteFriendRoomCode);
}

namespace
{
constexpr float SecondsBeforeMatch = 3;
constexpr float LongestAgreement   = 90;  // with the time to choose teams
}

void TeamMatchUpView::Open(IUIStateMachine& menu, const SearchTerms& terms)
{
    const bool isCoop  = terms.type == MatchType::COOP;
    s_Terms            = terms;  // of an invitation, without the rest
    s_Terms.overs      = isCoop ? CoopMatchUpRandomView::Overs : Mode2Pvs2PMatchUpView::Overs;
    s_Terms.maxPlayers = isCoop ? 2 : Mode2Pvs2PMatchUpView::Players;
    s_Terms.rank       = isCoop ? 0 : terms.rank;
    ToursData::Instance().EndTour();
    if (isCoop)
        menu.SwitchState<CoopMatchUpRandomView>();
    else
        menu.SwitchState<Mode2Pvs2PMatchUpView>();
}

void TeamMatchUpView::OnShow()
{
    m_Teams.clear();
    m_Terms.reset();
    m_ShownPlayers   = 0;
    m_SecondsToAgree = -1;
    m_SecondsToMatch = -1;
    m_HasLoaded      = false;
    m_IsCancelled    = false;
    m_SecondsAlone   = 0;
    backBtn.Get()->GetGameObject().SetActive(true);
    SetShown(m_InviteFriendPanel, s_Terms.opensRoom);
    m_InviteFriendRoomCode.Get()->SetPlainText(s_Terms.room.substr(0, LettersOfRoomCode));

    MLManager& session = MLManager::Instance();
    session.onMLEvent.Add(this, &TeamMatchUpView::OnMLEvent);
    session.onForfeit.Add(this, &TeamMatchUpView::OnForfeit);
    session.GetEvents().onEvent.Add(this, &TeamMatchUpView::OnEvent);
    session.GetSearch().onChanged.Add(this, &TeamMatchUpView::UpdateStatus);
    session.GetSearch().onTerminated.Add(this, &TeamMatchUpView::OnTerminated);

    const std::optional<SharedTeam> own = GetOwnTeam(s_Terms.type);
    if (!own)
        return Leave("YOUR TEAM HAS NO ELEVEN");
    m_Teams[""] = *own;  // the server may not have said yet who the player is
    session.EstablishConnection();
    if (session.GetLocalUserState() == MLState::kNone)
        return;  // refused at once, and left
    session.StartMatchMaking(s_Terms);
    ShowSeats();
}

void TeamMatchUpView::OnHide()
{
    MLManager& session = MLManager::Instance();
    session.onMLEvent.RemoveAll(this);
    session.onForfeit.RemoveAll(this);
    session.GetEvents().onEvent.RemoveAll(this);
    session.GetSearch().onChanged.RemoveAll(this);
    session.GetSearch().onTerminated.RemoveAll(this);
    if (!m_HasLoaded)
        session.Disconnect();
}

void TeamMatchUpView::Leave(std::string_view message)
{
    Toasts::Raise(message);
    GetStateMachine()->OnClickBack();
}

bool TeamMatchUpView::GetIsMaster()
{
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    return !seats.GetPlayers().empty() && seats.GetPlayers().front().user == seats.GetOwnUser();
}

const SharedTeam* TeamMatchUpView::FindTeam(const SeatedPlayer* player) const
{
    const bool isOwn = player && player->user == MLManager::Instance().GetSeats().GetOwnUser();
    const auto found = player ? m_Teams.find(isOwn ? "" : player->user) : m_Teams.end();
    return found == m_Teams.end() ? nullptr : &found->second;
}

// While they are looked for, whoever is in the room; then by their seats.
void TeamMatchUpView::ShowSeats()
{
    struct Shown
    {
        std::string       name;
        const SharedTeam* team;
    };
    MLManager&         session = MLManager::Instance();
    const MatchSeats&  seats   = session.GetSeats();
    const SharedTeam&  own     = m_Teams.at("");
    std::vector<Shown> players{ { own.name, &own } };
    for (const bool isOwnSide : { true, false })
        for (const SeatedPlayer& player : seats.GetPlayers())
            if (player.user != seats.GetOwnUser() && seats.GetIsOnOwnSide(player.user) == isOwnSide)
                players.push_back({ player.name, FindTeam(&player) });
    if (seats.GetPlayers().empty() && session.GetClient().GetState() == RoomClient::State::InRoom)
        for (const auto& [number, player] : session.GetClient().GetRoom().players)
            if (player.user != session.GetClient().GetUser())
                players.push_back({ player.name, nullptr });

    for (std::size_t i = 0; i < m_Seats.size(); ++i)
    {
        SeatCard& card = *m_Seats[i].Get();
        card.ShowEmpty();
        if (i >= players.size())
            continue;
        card.ShowPlayer(players[i].name);
        if (players[i].team)
            card.ShowTeam(*players[i].team);
    }
}

void TeamMatchUpView::ShowTime()
{
    const MatchSearch& search = MLManager::Instance().GetSearch();
    SetWords(m_TimerText, search.GetIsSearching() ? fmt::format("{:.0f}", std::ceil(search.GetSecondsLeft())) : "");
}

void TeamMatchUpView::SetStatus(std::string_view status)
{
    SetWords(m_Status, status);
}

void TeamMatchUpView::UpdateStatus()
{
    using enum RankBasedMatchmakingState;
    switch (MLManager::Instance().GetSearch().GetState())
    {
    case FINDING: return SetStatus("FINDING MATCH");
    case WAITING: return SetStatus(s_Terms.room.empty() ? "WAITING FOR PLAYERS TO JOIN..." : "WAITING FOR YOUR FRIENDS...");
    case CANCELED: return SetStatus("CANCELING...");
    default: return;
    }
}

void TeamMatchUpView::OnUpdate()
{
    ShowTime();
    if (m_HasLoaded)
        return;
    MLManager& session = MLManager::Instance();
    if (session.GetSearch().GetIsSearching())
        if (const std::size_t players = session.GetClient().GetRoom().players.size();
            players != std::exchange(m_ShownPlayers, players))
            ShowSeats();
    LetOthersIn();
    if (m_SecondsToAgree >= 0 && (m_SecondsToAgree -= session.GetRealSeconds()) < 0)
        return Leave("A PLAYER HAS LEFT");

    const std::optional<Sides> sides = m_Terms ? GetSides() : std::nullopt;
    if (!sides)
        return;
    if (m_SecondsToMatch < 0)
        m_SecondsToMatch = SecondsBeforeMatch;
    m_SecondsToMatch -= Clock::Get().GetUnscaledFrameSeconds();
    SetStatus(fmt::format("STARTING MATCH IN {:.0f}", std::max(std::ceil(m_SecondsToMatch), 0.0f)));
    if (m_SecondsToMatch <= 0)
        StartMatch(*sides);
}

// Two or three friends don't wait for ever: strangers take the free seats.
void TeamMatchUpView::LetOthersIn()
{
    constexpr float SecondsForFriends = 30;

    MLManager& session = MLManager::Instance();
    if (!s_Terms.opensRoom || s_Terms.type != MatchType::_2PVS2P || session.GetClient().GetRoom().players.size() < 2 ||
        !session.GetSearch().GetIsSearching())
        return;
    const float before = std::exchange(m_SecondsAlone, m_SecondsAlone + session.GetRealSeconds());
    if (before < SecondsForFriends && m_SecondsAlone >= SecondsForFriends)
        session.GetClient().SetRoomAccess(true, true);
}

void TeamMatchUpView::StartMatch(const Sides& sides)
{
    GameManager&  game     = *GameManager::Instance();
    MatchCharger& charger  = MatchCharger::Instance();
    const bool    isInRoom = s_Terms.type == MatchType::_2PVS2P;
    // His own cards are on the field.
    if (!sides.own.eleven.empty() && sides.own.eleven == m_Teams.at("").eleven)
        UpdateContractsAtMatchStart(GetRankedTeamType(s_Terms.type));
    m_HasLoaded = true;
    PrepareOnlineMatch(s_Terms.type, sides.own, sides.opponent, *m_Terms,
                       MLManager::Instance().GetSeats().GetOwnSide() == UserTeam::TeamA);
    game.currentmatchNumber = ++game.GetUserProfile().noOfMatchesPlayed;
    charger.roomType        = isInRoom ? static_cast<UserRoomType2Pvs2P>(s_Terms.rank) : UserRoomType2Pvs2P::None;
    PayForOnlineMatch(-1, false);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

void TeamMatchUpView::OnClickBack()
{
    MatchSearch& search = MLManager::Instance().GetSearch();
    if (!search.GetIsSearching())
        return m_SecondsToAgree < 0 ? Leave("MATCHMAKING CANCELLED") : void();
    if (!std::exchange(m_IsCancelled, true))
        search.Cancel();
}

void TeamMatchUpView::OnTerminated(bool isWanted)
{
    if (!m_IsCancelled && !MLManager::Instance().GetClient().GetIsConnected())
        return Leave("ONLINE MATCHES NEED A SERVER");
    Leave(isWanted ? "MATCHMAKING CANCELLED" : "FAILED TO FIND A SUITABLE MATCH, PLEASE TRY AGAIN LATER!");
}

void TeamMatchUpView::OnForfeit(bool)
{
    if (!m_HasLoaded)  // otherwise the match says so
        Leave("A PLAYER HAS LEFT");
}

void TeamMatchUpView::OnMLEvent(const MLEventData& news)
{
    MLManager& session = MLManager::Instance();
    if (news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed))
        return Leave("ONLINE MATCHES NEED A SERVER");
    if (!news.Parameters.contains(MLManagerEvents::kSwitchScene))
        return;
    if (session.GetClient().GetRoom().properties.Get<std::int32_t>(ROOM_PROP_CREATER_RANK) != s_Terms.rank)
        return Leave("YOUR FRIEND PLAYS IN ANOTHER ROOM");
    m_SecondsToAgree = LongestAgreement;
    backBtn.Get()->GetGameObject().SetActive(false);  // nobody leaves whom he has met
    SetShown(m_InviteFriendPanel, false);
    SetStatus("MATCH FOUND...");
    session.SetLocalUserState(MLState::kMasterIDReceived);
    session.GetEvents().RaiseEvent(kRankedSharedDataSync, ToTable(m_Teams.at("")));
    ShowSeats();
    BeginAgreement();
}

void TeamMatchUpView::SetTerms(const OnlineTerms& terms)
{
    m_Terms = terms;
    MLManager::Instance().GetEvents().RaiseEvent(kMatchSettings, ToTable(terms));
}

void TeamMatchUpView::OnEvent(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (!data || !sender || m_HasLoaded)
        return;
    if (event.code == kRankedSharedDataSync && !FindTeam(sender))
    {
        const std::optional<SharedTeam> team = ReadTeam(*data);
        if (!team || team->eleven.empty())
            return Leave("A PLAYER'S TEAM CAN'T PLAY HERE");
        m_Teams[sender->user] = *team;
        ShowSeats();
    }
    else if (event.code == kMatchSettings && !m_Terms && sender == &MLManager::Instance().GetSeats().GetPlayers().front())
    {
        m_Terms = ReadTerms(*data);
        if (!m_Terms || m_Terms->overs != s_Terms.overs)
            return Leave("THIS MATCH CAN'T BE PLAYED HERE");
    }
    else if (event.code == kClientReadyState)
        TakeChoice(*sender, *data);
}
