#include "online/session/MLManager.h"

#include "core/events/EventManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/GameSpeed.h"
#include "online/accounts/AccountManager.h"
#include "online/session/MLUserData.h"
#include "online/wire/RecordWire.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Protocol::Table;

// How long players wait for each other, and how a lost line comes back, is in MLManager.LostLines.cpp.

REFLECT(MLManager)
{}

namespace
{
constexpr float SecondsBetweenServices = 0.2f;
}

void MLManager::OnCreate()
{
    m_FrameAt = Engine::Get().GetSharedSeconds();
    Application::Get().onQuitting.Add(*this, [this] { m_IsQuitting = true; });
    Application::Get().onPauseChanged.Add(this, &MLManager::OnPauseChanged);
    m_Client.onConnected.Add(this, &MLManager::OnConnected);
    m_Client.onDisconnected.Add(this, &MLManager::OnDisconnected);
    m_Client.onJoined.Add(this, &MLManager::OnJoined);
    m_Client.onLeft.Add(this, &MLManager::OnLeft);
    m_Client.onRefused.Add(this, &MLManager::OnRefused);
    m_Client.onPlayerEntered.Add(this, &MLManager::OnPlayerEntered);
    m_Client.onPlayerLeft.Add(this, &MLManager::OnPlayerLeft);
    m_Events.onEvent.Add(this, &MLManager::OnEvent);
    m_Search.onChanged.Add(this, &MLManager::OnSearchChanged);
    // The line belongs to the account that was signed in when it opened.
    AccountManager::LoginStatusChangeEvent.Add(*this, [this](bool) { Disconnect(); });
    AccountManager::OnInitializationComplete.Add(*this, [this](bool isKnown) {
        if (m_WaitsForAccount)
            OnAccount(isKnown);
    });
}

void MLManager::OnDestroy()
{
    m_Client.onDisconnected.Clear();
    // The seat in a match is kept for the next start of the game, but a search ends.
    if (m_Search.GetIsSearching())
        m_Client.Leave();
    m_Client.Disconnect();
}

void MLManager::EstablishConnection(bool takesOver)
{
    // The line has the name that the player's team had when it opened, so it is opened again after a change.
    if (m_Client.GetState() == RoomClient::State::Ready && m_Client.GetName() != GetOwnName())
        m_Client.Disconnect();
    if (m_Client.GetState() != RoomClient::State::Disconnected)
        return;
    m_LocalUserState           = MLState::kConnectingToMasterServer;
    m_ConnectionAttemptCounter = 0;
    m_SecondsToAttempt         = -1;
    m_TakesOver                = takesOver;
    OpenLine();
}

void MLManager::OpenLine()
{
    if (!Accounts::Instance().GetUser())
        Accounts::Instance().SignInAsGuest();
    if (const std::string& token = Accounts::Instance().GetUser()->token; !token.empty() && token != m_RefusedToken)
        return OnAccount(true);
    m_WaitsForAccount = true;
    AccountManager::Instance().Connect();
}

void MLManager::OnAccount(bool isKnown)
{
    m_WaitsForAccount = false;
    if (!isKnown || !Connect())
        Tell(MLManagerEvents::kMasterServerAuthFailed, "AUTHENTICATION FAILED...");
}

std::string MLManager::GetOwnName()
{
    const Account*         user = Accounts::Instance().GetUser();
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    return team ? team->name : user ? user->name : "";
}

bool MLManager::Connect()
{
    const Account* user = Accounts::Instance().GetUser();
    const Table    game{ { "records", RecordWire::GetFingerprint() }, { "changedAt", Protocol::GetChangedAt() } };
    return user && m_Client.Connect(user->token, GetOwnName(), {}, game, m_TakesOver);
}

void MLManager::Disconnect()
{
    ConcludeGame();
    m_WaitsForAccount = false;
    m_LocalUserState  = MLState::kNone;
    m_Client.Disconnect();
}

void MLManager::RemoveListener(const void* owner)
{
    onMLEvent.RemoveAll(owner);
    onMLEnterState.RemoveAll(owner);
    onForfeit.RemoveAll(owner);
    m_Events.onEvent.RemoveAll(owner);
    m_Search.onChanged.RemoveAll(owner);
    m_Search.onTerminated.RemoveAll(owner);
}

std::string MLManager::DescribeLostLine(const MLEventData& news)
{
    for (const MLManagerEvents event : { MLManagerEvents::kPlayerLeftTheRoom, MLManagerEvents::kClientDisconnected })
        if (const auto away = news.Parameters.find(event); away != news.Parameters.end())
            return away->second;
    return {};
}

void MLManager::StartMatchMaking(const SearchTerms& terms)
{
    m_Seats = {};
    m_Remotes.clear();
    DeleteSession();
    // This game may have tried to return to a match, which was over or is given up now.
    m_Client.SetPlayerProperties({ { PLAYER_PROPS_RESTARTING, false } });
    m_DisconnectCounts = 0;
    m_SearchedType     = terms.type;
    m_LocalUserState   = MLState::kMatchMaking;
    m_Search.Start(terms);
}

void MLManager::ReturnToMatch(const MLUserData& session)
{
    EstablishConnection();
    if (m_Client.GetState() == RoomClient::State::InRoom)
        m_Client.Leave();
    m_SearchedType     = session.matchType;
    m_DisconnectCounts = session.lostLines;
    m_LocalUserState   = MLState::KRestartingGame;
    m_CurrentRoomName  = session.roomID;
    m_Events.BeginLate(session.roomID);
    EnterCurrentRoom();
}

void MLManager::StopReturning()
{
    m_WaitsForAccount  = false;
    m_SecondsToAttempt = -1;
    m_LocalUserState   = MLState::kNone;
    m_CurrentRoomName.clear();
    m_Events.Forget();
    m_Client.Disconnect();  // unlike leaving the room, this keeps the seat
}

void MLManager::SpectateRoom(const std::string& room)
{
    EstablishConnection();
    if (m_Client.GetState() == RoomClient::State::InRoom)
        m_Client.Leave();
    m_IsSpectating    = true;
    m_Forfeiter       = UserTeam::None;
    m_Seats           = {};
    m_LocalUserState  = MLState::kMatchMaking;
    m_CurrentRoomName = room;
    m_Events.BeginLate(room);
    EnterCurrentRoom();
}

bool MLManager::GetIsWatchedMatchOver() const
{
    const auto& players = m_Client.GetRoom().players;
    return m_Client.GetState() == RoomClient::State::Ready || std::ranges::any_of(players, [](const auto& player) {
               return player.second.properties.template Get<std::int32_t>(PLAYER_PROPS_LOCAL_GAME_STATE) ==
                      static_cast<std::int32_t>(MLState::kGameEnd);
           });
}

void MLManager::AskForMatch()
{
    m_Client.RaiseEvent(KSpecMatchData, Table());
}

void MLManager::GoOnAfterRestart()
{
    constexpr int MostEvents = 100'000;  // that a game sends before there is a match

    if (std::optional<MLUserData> saved = LoadSession())
    {
        m_Events.GoOnBehind(++saved->restarts * MostEvents);
        SaveSession(*saved);
    }
}

void MLManager::SeatPlayers(Defines::MatchType type)
{
    m_SearchedType = type;
    m_Seats        = MatchSeats(m_Client.GetRoom(), type, m_Client.GetUser());
    m_Remotes.clear();
    for (const SeatedPlayer& player : m_Seats.GetPlayers())
        if (player.user != m_Seats.GetOwnUser())
            m_Remotes[player.user];
        else
            m_Client.SetPlayerProperties({ { PLAYER_PROPS_SEAT, static_cast<std::int32_t>(player.seat) } });
    if (m_Client.GetIsMaster())
        m_Client.SetRoomProperties({ { ROOM_PROP_PLAYERS, m_Seats.ToTable() } });
}

void MLManager::ConcludeGame()
{
    if (m_IsInGamePlay)
        CommonUIHandler::Instance().HideMLOverlay();
    if (GameManager* game = GameManager::Instance())
        game->EndOnlineMatch();
    m_IsInGamePlay     = false;
    m_IsSpectating     = false;
    m_SecondsToAttempt = -1;
    m_SecondsToForfeit = -1;
    m_DisconnectCounts = 0;
    m_LocalUserState   = MLState::kGameEnd;
    DeleteSession();
    for (auto& [user, remote] : m_Remotes)
        remote.awaySeconds = -1;
    m_CurrentRoomName.clear();
    m_Events.Forget();
    m_Client.Leave();
}

void MLManager::SetLocalUserState(MLState state, Table additionalData)
{
    // If a match was given up during loading, that can't change any more.
    if (GetIsConcluded())
        return;
    const MLState before = std::exchange(m_LocalUserState, state);
    if (state < MLState::kMasterIDReceived || m_IsSpectating)
        return;
    if (before == MLState::KRestartingGame)
        m_Client.SetPlayerProperties({ { PLAYER_PROPS_RESTARTING, false } });
    // The server only needs to know whether a match is running, not every ball.
    const auto isBetweenBalls = [](MLState each) { return each == MLState::kResetGamePlayCycle || each == MLState::kGamePlay; };
    if (!isBetweenBalls(before) || !isBetweenBalls(state))
        m_Client.SetPlayerProperties({ { PLAYER_PROPS_LOCAL_GAME_STATE, static_cast<std::int32_t>(state) } });
    additionalData.Set(RAISE_EVENT_GAME_STATE, static_cast<std::int32_t>(state));
    m_Events.RaiseEvent(kClientStateSync, std::move(additionalData));
}

const RoomPlayer* MLManager::GetOpponent() const
{
    const SeatedPlayer* opponent = m_Seats.GetHomePlayer(m_Seats.GetOtherSide());
    return opponent ? m_Client.GetRoom().FindUser(opponent->user) : nullptr;
}

const SeatedPlayer* MLManager::FindSender(const RoomEvent& event) const
{
    const RoomPlayer* sender = m_Client.GetRoom().Find(event.sender);
    return sender && !sender->isSpectator ? m_Seats.Find(sender->user) : nullptr;
}

bool MLManager::GetAreAllHere() const
{
    return m_Client.GetState() == RoomClient::State::InRoom &&
           std::ranges::none_of(m_Remotes, [](const auto& remote) { return remote.second.awaySeconds >= 0; });
}

bool MLManager::GetIsDecided() const
{
    return m_LocalUserState == MLState::kGameEnd ||
           std::ranges::any_of(m_Remotes, [](const auto& remote) { return remote.second.state == MLState::kGameEnd; });
}

void MLManager::Tell(MLManagerEvents event, std::string text)
{
    const MLEventData data{ { { event, std::move(text) } } };
    if (m_IsInGamePlay)
    {
        // The overlay pauses the game, and must remember the usual speed, not that of a ball that is shown slowly.
        GameSpeed::Get().SetPlaybackSpeed(1);
        CommonUIHandler::Instance().OnMLEvent(data, m_IsSpectating);
    }
    onMLEvent.Call(data);
}

void MLManager::OnFrame()
{
    const double now     = Engine::Get().GetSharedSeconds();
    const auto   seconds = static_cast<float>(now - std::exchange(m_FrameAt, now));
    m_RealSeconds        = seconds;
    m_TimeElapsedServiceCall += seconds;
    if (m_TimeElapsedServiceCall >= SecondsBetweenServices)
    {
        m_TimeElapsedServiceCall = 0;
        m_Client.Service();
        CountSpectators();
    }
    m_Search.Update(seconds);
    m_Events.Update(seconds);
    UpdateReconnection(seconds);
    UpdateAbsence(seconds);
    UpdateOwnAbsence(seconds);
    UpdatePenalty(seconds);
}

void MLManager::CountSpectators()
{
    const auto& there = m_Client.GetRoom().players;
    const auto  count = m_Client.GetState() != RoomClient::State::InRoom
                            ? 0
                            : std::ranges::count_if(there, [](const auto& player) { return player.second.isSpectator; });
    if (count != SpectateCount.Get())
        SpectateCount.Set(static_cast<int>(count));
}

void MLManager::OnSearchChanged()
{
    if (m_Search.GetState() == RankBasedMatchmakingState::FINDING || m_Search.GetState() == RankBasedMatchmakingState::CANCELED)
        m_CurrentRoomName.clear();
    EventManager::TriggerEvent(GameEvents::ON_MATCHMAKING_STATE_CHANGE);
    if (m_Search.GetState() == RankBasedMatchmakingState::MATCHED)
    {
        SeatPlayers(m_SearchedType);
        if (m_Client.GetIsMaster())
        {
            const std::string others = m_Seats.GetNames(UserTeam::TeamB);
            m_Client.SetRoomProperties(
                { { ROOM_PROP_ROOM_AVAILABLE, "false" },
                  { ROOM_PROP_NAMES, m_Seats.GetNames(UserTeam::TeamA) + (others.empty() ? "" : " v " + others) },
                  { ROOM_PROP_ROOM_ID, m_Client.GetRoom().name },
                  { ROOM_PROP_MASTER_PLAYER_ID, m_Client.GetUser() } });
            m_Client.SetRoomAccess(true, true);  // also for a friend's room: from now on spectators can find it
        }
        Tell(MLManagerEvents::kSwitchScene);
    }
    else if (m_Search.GetState() == RankBasedMatchmakingState::CANCELED)
        EventManager::TriggerEvent(GameEvents::MATCHMAKING_TERMINATED);
}

void MLManager::OnConnected()
{
    m_ConnectionAttemptCounter = 0;
    m_TakesOver                = false;
    m_Elsewhere                = RoomClient::Cause::Left;
    if (m_CurrentRoomName.empty())
        Tell(MLManagerEvents::kConnectedToMasterServer, "ConnectedToMasterServer");
    else
        EnterCurrentRoom();
}

void MLManager::OnLeft()
{
    if (m_Client.GetRoom().name != m_CurrentRoomName)
        EnterCurrentRoom();
}

// After a lost line, or after leaving another room. The others are told each time whether this game still has the match.
void MLManager::EnterCurrentRoom()
{
    if (m_CurrentRoomName.empty() || m_Client.GetState() != RoomClient::State::Ready)
        return;
    if (m_IsSpectating)
        m_Client.Join(m_CurrentRoomName, true);
    else if (m_Client.SetPlayerProperties({ { PLAYER_PROPS_RESTARTING, GetIsReturning() } }))
        m_Client.Rejoin(m_CurrentRoomName);
}

void MLManager::OnJoined(bool)
{
    if (m_Client.GetState() != RoomClient::State::InRoom)
        return;  // the search needs another room
    const bool isBack = m_CurrentRoomName == m_Client.GetRoom().name;
    m_CurrentRoomName = m_Client.GetRoom().name;
    m_Patience        = Patience(m_Client.GetRoom().seatSeconds);
    if (!isBack)
        return;
    // While a spectator's line was lost, the match may have been called off, and another one begun in its room.
    const auto match = m_Client.GetRoom().properties.Get<std::string>(Protocol::Property::MatchId);
    if (std::exchange(m_JoinedMatch, match) != match && m_IsSpectating && m_IsInGamePlay)
        return Forfeit(false);
    const auto type = static_cast<Defines::MatchType>(m_Client.GetRoom().properties.Get<std::int32_t>(ROOM_PROP_MATCH_TYPE));
    if (GetIsReturning() || (m_IsSpectating && m_Seats.GetPlayers().empty()))
    {
        SeatPlayers(m_IsSpectating ? type : m_SearchedType);
        if (!m_IsInGamePlay)  // otherwise it was counted when the line was lost
            CountLostLine();
        WarnOfDisconnections();
    }
    else if (m_IsSpectating)
    {
        // Repeated events of several players would arrive in another order than they were made. So a spectator asks for the match.
        m_Events.Forget();
        m_Events.BeginLate(m_CurrentRoomName);
    }
    else
    {
        m_Events.RequestBuffer();
        WarnOfDisconnections();
    }
    Tell(MLManagerEvents::kPlayerJoinedTheRoom, "OnPlayerEnteredRoom");
    for (auto& [user, remote] : m_Remotes)
    {
        const RoomPlayer* player = m_Client.GetRoom().FindUser(user);
        if (!player && !GetIsDecided())
            return ForfeitFor(user);
        if (player && player->isAbsent)
            OnPlayerLeft(*player);
    }
}

void MLManager::OnRefused(Protocol::Kind request, Protocol::RoomError error)
{
    if (request == Protocol::Kind::Join && (GetIsReturning() || (m_IsSpectating && !m_IsInGamePlay)))
    {
        // If this version of the game can't play the match any more, there is no way back either.
        const std::string other(DescribeOtherGame(error));
        const bool        isGone = error == Protocol::RoomError::NoSuchRoom || error == Protocol::RoomError::UnknownReturner ||
                            (GetIsReturning() && !other.empty());
        m_CurrentRoomName.clear();
        m_Events.Forget();
        m_LocalUserState = MLState::kConnectingToMasterServer;
        return Tell(MLManagerEvents::kReJoinRoomOpFailed, isGone ? "" : other.empty() ? "Room Join Failed" : other);
    }
    // The player was banned, perhaps since the last request.
    if (error == Protocol::RoomError::InvalidAuthentication)
    {
        m_Search.Cancel();
        return Tell(MLManagerEvents::kMasterServerAuthFailed, "YOU HAVE BEEN BANNED FROM MULTIPLAYER.");
    }
    if (request != Protocol::Kind::Join || m_LocalUserState < MLState::kMasterIDReceived)
        return;
    Log::Info(fmt::format("The match can't be entered again: error {}.", static_cast<int>(error)));
    Forfeit(false);
}

void MLManager::OnPlayerEntered(const RoomPlayer& player)
{
    const auto remote = m_Remotes.find(player.user);
    if (remote == m_Remotes.end() || m_CurrentRoomName.empty())
        return;
    // The other player's game has restarted and must load the match first: see KSpecMatchData. It gets the time for another
    // absence.
    const bool isRestarting    = player.properties.Get<bool>(PLAYER_PROPS_RESTARTING);
    remote->second.awaySeconds = isRestarting ? 0 : -1.0f;
    if (isRestarting)
        return;
    Tell(MLManagerEvents::kPlayerEnteredRoom, "OnPlayerEnteredRoom");
    if (m_LocalUserState >= MLState::kMasterIDReceived)
        m_Events.RequestBuffer();
}

void MLManager::OnPlayerLeft(const RoomPlayer& player)
{
    const auto remote    = m_Remotes.find(player.user);
    const bool isInMatch = m_LocalUserState >= MLState::kMasterIDReceived || GetIsReturning();
    if (remote == m_Remotes.end() || !isInMatch || GetIsDecided())
        return;
    if (player.isAbsent && m_Client.GetRoom().FindUser(player.user))
        remote->second.awaySeconds = 0;
    else
        ForfeitFor(player.user, remote->second.awaySeconds < 0);
}

void MLManager::OnEvent(const RoomEvent& event)
{
    const SeatedPlayer* sender = FindSender(event);
    const auto          remote = sender ? m_Remotes.find(sender->user) : m_Remotes.end();
    if (remote == m_Remotes.end())
        return;
    if (event.code == kForfeitGame && !GetIsDecided())
        return ForfeitFor(sender->user);
    if (event.code == KSpecMatchData && std::exchange(remote->second.awaySeconds, -1.0f) >= 0)
        Tell(MLManagerEvents::kPlayerEnteredRoom, "OnPlayerEnteredRoom");
    const Table* data = std::get_if<Table>(&event.payload);
    if (event.code != kClientStateSync || !data)
        return;
    const int state = data->Get<std::int32_t>(RAISE_EVENT_GAME_STATE);
    if (state < static_cast<int>(MLState::kMasterIDReceived) || state > static_cast<int>(MLState::kGameEnd))
        return;
    remote->second.state     = static_cast<MLState>(state);
    remote->second.stateData = *data;
    onMLEnterState.Call(*sender, *data);
}

// If a player is gone, his whole side has lost.
void MLManager::ForfeitFor(const std::string& user, bool hasLeftSilently)
{
    // On the other devices that player's time may already be over, and they leave. On this one it may be a few seconds short, or much
    // more if it was away itself. But whoever gives up says so first.
    const float nearlyOver = hasLeftSilently ? 0 : m_Patience.GetLostLine() - 5;
    const auto  longest = std::ranges::max_element(m_Remotes, {}, [](const auto& remote) { return remote.second.awaySeconds; });
    const bool  isOver  = longest != m_Remotes.end() && longest->second.awaySeconds >= nearlyOver;
    const SeatedPlayer* leaver = m_Seats.Find(isOver ? longest->first : user);
    m_Forfeiter                = leaver ? GetSide(leaver->seat) : UserTeam::None;
    Forfeit(m_Forfeiter != m_Seats.GetOwnSide());
}

void MLManager::Forfeit(bool isWon)
{
    // After the last ball nobody can give up any more. But there is no way back to the others either, so the player goes on to
    // the result.
    if (m_LocalUserState == MLState::kGameEnd)
        return GetIsConcluded() ? void() : ConcludeGame();
    if (!m_IsSpectating)  // a spectator has no say in it
    {
        Log::Info(isWon ? "The other side has given the match up." : "This side has given the match up.");
        if (isWon)
            Claim(Protocol::Verdict::OpponentDisconnected);
        else
            m_Events.RaiseEvent(kForfeitGame, {});
    }
    ConcludeGame();
    m_HasWonByForfeit = isWon;
    onForfeit.Call(isWon);
}

void MLManager::Abandon(Protocol::Verdict claim)
{
    Claim(claim);
    ConcludeGame();
}

void MLManager::Claim(Protocol::Verdict verdict)
{
    m_Client.SetPlayerProperties(
        { { Protocol::Property::MatchResult, fmt::format(R"({{"matchResult":{}}})", static_cast<int>(verdict)) } });
}
