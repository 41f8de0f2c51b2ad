#pragma once

#include "core/defines/MLEventData.h"
#include "core/singletons/Manager.h"
#include "core/util/Observable.h"
#include "online/session/EventChannel.h"
#include "online/session/MatchSearch.h"
#include "online/session/MatchSeats.h"
#include "online/session/Patience.h"
#include "online/wire/MLEventCodes.h"

#include <map>

struct MLUserData;

// The state of another player in the match
struct RemotePlayer
{
    MLState         state = MLState::kNone;
    Protocol::Table stateData;         // sent with the state, for components that start later
    float           awaySeconds = -1;  // below 0: the player is here
};

// This player's part in an online match, from the search to the result: the connection to the server, the other players, and
// what each is doing. It outlives scenes. Only this class decides how long players may keep others waiting.
class MLManager : public Manager<MLManager>
{
    REFLECTED(MLManager);

public:
    // Connects to the server, if necessary. A new player first gets an account. If that fails, kMasterServerAuthFailed is
    // reported.
    // With `takesOver`, also if another device of the player loses its place in a match.
    void EstablishConnection(bool takesOver = false);
    // The player has gone on with another device. Connecting would disconnect that one, so only he himself may ask for it.
    bool GetIsElsewhere() const { return m_Elsewhere != RoomClient::Cause::Left; }
    bool GetPlaysElsewhere() const { return m_Elsewhere == RoomClient::Cause::PlaysElsewhere; }
    void StartMatchMaking(const SearchTerms& terms);
    void Disconnect();

    // Makes all players in the room part of the match. A search does this automatically; other ways into a room call it when
    // the room is full.
    void SeatPlayers(Defines::MatchType type);

    // After a restart of the game: returns to the room of a running match. Reports kPlayerJoinedTheRoom or kReJoinRoomOpFailed.
    void ReturnToMatch(const MLUserData& session);
    void StopReturning();  // the match still waits for the player
    bool GetIsReturning() const { return m_LocalUserState == MLState::KRestartingGame; }
    // The scene is loaded, so the others are asked for the match. A returned player gets no more extra time.
    void AskForMatch();
    // After a restart of the game while there is no match yet: the others only take events with higher numbers than before.
    void GoOnAfterRestart();

    // Watches a running match. Spectators have no seat (see MatchSeats), send nothing, and the players don't wait for them.
    void     SpectateRoom(const std::string& room);
    bool     GetIsSpectating() const { return m_IsSpectating; }
    // The side that has given the watched match up. None if this device has lost its own line.
    UserTeam GetForfeiter() const { return m_Forfeiter; }
    // A player has seen the end of the match, or the server has closed the room.
    bool     GetIsWatchedMatchOver() const;

    // The match has begun: from now on a lost line is opened again, and the side of a player who is away for a minute has lost.
    void StartPlay() { m_IsInGamePlay = m_LocalUserState != MLState::kGameEnd; }
    bool GetHasWonByForfeit() const { return m_HasWonByForfeit; }
    // One side gives up, or has kept the others waiting for too long. The server is told.
    void Forfeit(bool isWon);
    // Tells the server how the match has ended. Only the first claim counts.
    void Claim(Protocol::Verdict verdict);
    // The same, and ends the match on this device.
    void Abandon(Protocol::Verdict claim);
    // The whole game is being closed. The player may return to the match later.
    bool GetIsQuitting() const { return m_IsQuitting; }
    // The match is over or given up. Leaves the room, which the others see.
    void ConcludeGame();

    // The player has left a match that is over or given up, and can't return.
    bool GetIsConcluded() const { return m_LocalUserState == MLState::kGameEnd && m_CurrentRoomName.empty(); }

    // From kMasterIDReceived on, the other players are told, with `additionalData`.
    void    SetLocalUserState(MLState state, Protocol::Table additionalData = {});
    MLState GetLocalUserState() const { return m_LocalUserState; }

    const MatchSeats&                          GetSeats() const { return m_Seats; }
    const std::map<std::string, RemotePlayer>& GetRemotePlayers() const { return m_Remotes; }  // by user
    // All players are connected. Time limits only run in this case; a lost line has its own limit.
    bool                                       GetAreAllHere() const;
    const Patience&                            GetPatience() const { return m_Patience; }

    const std::string& GetCurrentRoomName() const { return m_CurrentRoomName; }
    Defines::MatchType GetMatchType() const { return m_SearchedType; }  // the kind for which was searched

    // Real seconds of this frame. Used for everything that must agree with other devices, whatever this game's speed is.
    float GetRealSeconds() const { return m_RealSeconds; }

    // Null for the server and for spectators.
    const SeatedPlayer* FindSender(const RoomEvent& event) const;

    RoomClient&       GetClient() { return m_Client; }
    EventChannel&     GetEvents() { return m_Events; }
    MatchSearch&      GetSearch() { return m_Search; }
    const RoomPlayer* GetOpponent() const;  // the first player of the other side, even if absent; null in co-op
    // The same player on all devices, who decides where only one may.
    bool              GetIsMasterClient() const { return m_Client.GetIsMaster(); }

    Observable<int> SpectateCount;  // how many people watch the match

    Listeners<const MLEventData&>                          onMLEvent;
    Listeners<const SeatedPlayer&, const Protocol::Table&> onMLEnterState;  // another player has changed state
    Listeners<bool>                                        onForfeit;       // a side has given up; true if the player has won

    void RemoveListener(const void* owner);  // from these lists, and from those of the search and the events

    // The message for players who are waiting for a match. Empty for other events.
    static std::string DescribeLostLine(const MLEventData& news);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // One device has scored the last ball: the others will get it too, and no side can give up any more.
    bool               GetIsDecided() const;
    void               OpenLine();
    bool               Connect();
    void               OnAccount(bool isKnown);
    // The name that others see: the team's, if there is one.
    static std::string GetOwnName();
    void               CountSpectators();
    void               Tell(MLManagerEvents event, std::string text = {});
    void               OnSearchChanged();
    void               OnConnected();
    void               EnterCurrentRoom();
    void               OnLeft();
    void               OnDisconnected(RoomClient::Cause cause);
    void               OnPauseChanged(bool isPaused);
    void               CountLostLine();
    void               WarnOfDisconnections();
    void               UpdatePenalty(float seconds);
    void               OnJoined(bool isNew);
    void               OnRefused(Protocol::Kind request, Protocol::RoomError error);
    void               OnPlayerEntered(const RoomPlayer& player);
    void               OnPlayerLeft(const RoomPlayer& player);
    void               OnEvent(const RoomEvent& event);
    void               UpdateReconnection(float seconds);
    void               UpdateAbsence(float seconds);
    void               UpdateOwnAbsence(float seconds);
    void               ForfeitFor(const std::string& user, bool hasLeftSilently = false);

    RoomClient   m_Client;
    EventChannel m_Events{ m_Client };
    MatchSearch  m_Search{ m_Client };

    MatchSeats                          m_Seats;
    std::map<std::string, RemotePlayer> m_Remotes;
    MLState                             m_LocalUserState = MLState::kNone;
    Defines::MatchType                  m_SearchedType   = Defines::MatchType::MULTIPLAYER;
    std::string                         m_CurrentRoomName;  // the room to which a lost line returns
    std::string                         m_JoinedMatch;      // the one that was played there
    bool                                m_IsInGamePlay    = false;
    bool                                m_HasWonByForfeit = false;
    std::string                         m_RefusedToken;  // after a refusal, the account is requested again before the next try
    bool                                m_WaitsForAccount = false;
    bool                                m_TakesOver       = false;
    RoomClient::Cause                   m_Elsewhere    = RoomClient::Cause::Left;  // Left: on no other device, as far as known
    bool                                m_IsQuitting   = false;
    bool                                m_IsSpectating = false;
    UserTeam                            m_Forfeiter    = UserTeam::None;

    Patience m_Patience;

    double m_FrameAt                  = 0;
    float  m_RealSeconds              = 0;
    float  m_TimeElapsedServiceCall   = 0;
    int    m_ConnectionAttemptCounter = 0;
    float  m_SecondsToAttempt         = -1;  // below 0: no attempt is planned
    float  m_OwnAwaySeconds           = 0;
    int    m_DisconnectCounts         = 0;   // during this match
    float  m_SecondsToForfeit         = -1;  // because the line was lost too often or for good; below 0: not yet
    bool   m_IsPutAway                = false;
};
