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

// How far another player of the match is
struct RemotePlayer
{
    MLState         state = MLState::kNone;
    Protocol::Table stateData;         // what came with it, for whoever was not there yet
    float           awaySeconds = -1;  // below 0: the player is here
};

// This player's part in an online match, from the search to the result: the line to the server, who else is there, and how far each
// of them is. It lives across scenes. How long others may keep him waiting is decided here and nowhere else.
class MLManager : public Manager<MLManager>
{
    REFLECTED(MLManager);

public:
    // Connects, unless it is; a new player first gets his account on the server. Where there is none, kMasterServerAuthFailed says so.
    void EstablishConnection();
    void StartMatchMaking(const SearchTerms& terms);
    void Disconnect();

    // Whoever is in the room now plays. A search does it by itself; who finds a room in another way calls it when that is full.
    void SeatPlayers(Defines::MatchType type);

    // After a restart of the game: back into the room of a match under way. Then kPlayerJoinedTheRoom, or kReJoinRoomOpFailed.
    void ReturnToMatch(const MLUserData& session);
    bool GetIsReturning() const { return m_LocalUserState == MLState::KRestartingGame; }
    // The scene of the match is loaded, and the others are asked for its book. They wait no longer for a returned player.
    void AskForMatch();

    // To watch a match under way. Nobody waits for a spectator, and he says nothing. He sits nowhere: see MatchSeats.
    void SpectateRoom(const std::string& room);
    bool GetIsSpectating() const { return m_IsSpectating; }

    // The match has begun: a lost line is opened again, and the side of whoever stays away for a minute has lost.
    void StartPlay() { m_IsInGamePlay = m_LocalUserState != MLState::kGameEnd; }
    bool GetHasWonByForfeit() const { return m_HasWonByForfeit; }
    // A side gives up, or has kept the others waiting for too long. The server hears of it.
    void Forfeit(bool isWon);
    // No device has the running match any more: it counts for nobody.
    void Abandon();
    // The whole game ends, and may come back to the match.
    bool GetIsQuitting() const { return m_IsQuitting; }
    // It is over, or given up. The others hear that this player has left.
    void ConcludeGame();

    // Over, or given up, and left: nothing leads back.
    bool GetIsConcluded() const { return m_LocalUserState == MLState::kGameEnd && m_CurrentRoomName.empty(); }

    // From kMasterIDReceived on the others hear of it, with whatever else belongs to the state.
    void    SetLocalUserState(MLState state, Protocol::Table additionalData = {});
    MLState GetLocalUserState() const { return m_LocalUserState; }

    const MatchSeats&                          GetSeats() const { return m_Seats; }
    const std::map<std::string, RemotePlayer>& GetRemotePlayers() const { return m_Remotes; }  // by user
    // All lines stand. Only then does anybody's time run; a lost line has a limit of its own.
    bool                                       GetAreAllHere() const;
    const Patience&                            GetPatience() const { return m_Patience; }

    const std::string& GetCurrentRoomName() const { return m_CurrentRoomName; }
    Defines::MatchType GetMatchType() const { return m_SearchedType; }  // one kind, as it was looked for

    // Of this frame, by the real clock: the others live by it, however fast this game runs.
    float GetRealSeconds() const { return m_RealSeconds; }

    // None for the server and for spectators.
    const SeatedPlayer* FindSender(const RoomEvent& event) const;

    RoomClient&       GetClient() { return m_Client; }
    EventChannel&     GetEvents() { return m_Events; }
    MatchSearch&      GetSearch() { return m_Search; }
    const RoomPlayer* GetOpponent() const;  // the first of the other side, also while he is absent; none in co-op
    // One of the players, and the same one on all devices: he chooses where they need one choice.
    bool              GetIsMasterClient() const { return m_Client.GetIsMaster(); }

    Observable<int> SpectateCount;  // how many people watch the match

    Listeners<const MLEventData&>                          onMLEvent;
    Listeners<const SeatedPlayer&, const Protocol::Table&> onMLEnterState;  // another player has reached another state
    Listeners<bool>                                        onForfeit;  // a side has given up; true if the own one has won by it

    void RemoveListener(const void* owner);  // from these, and from those of the search and the events

    // What players read while they come together: whose line is lost, and once all have met, that it is back. Empty for other news.
    static std::string DescribeLine(const MLEventData& news, bool haveMet);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // One device has the last ball in its book: the others get it too, and nobody can forfeit any more.
    bool               GetIsDecided() const;
    void               OpenLine();
    bool               Connect();
    void               OnAccount(bool isKnown);
    // Others see the team's name, once there is one.
    static std::string GetOwnName();
    void               CountSpectators();
    void               Tell(MLManagerEvents event, std::string text = {});
    void               OnSearchChanged();
    void               OnConnected();
    void               EnterCurrentRoom();
    void               OnLeft();
    void               OnDisconnected(RoomClient::Cause cause);
    void               OnPauseChanged(bool isPaused);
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
    void               ForfeitFor(const std::string& user);
    void               Claim(Protocol::Verdict verdict);

    RoomClient   m_Client;
    EventChannel m_Events{ m_Client };
    MatchSearch  m_Search{ m_Client };

    MatchSeats                          m_Seats;
    std::map<std::string, RemotePlayer> m_Remotes;
    MLState                             m_LocalUserState = MLState::kNone;
    Defines::MatchType                  m_SearchedType   = Defines::MatchType::MULTIPLAYER;
    std::string                         m_CurrentRoomName;  // to which a lost line returns
    bool                                m_IsInGamePlay    = false;
    bool                                m_HasWonByForfeit = false;
    std::string                         m_RefusedToken;  // the server is asked for the account before the next try
    bool                                m_WaitsForAccount = false;
    bool                                m_IsQuitting      = false;
    bool                                m_IsSpectating    = false;

    Patience m_Patience;

    double m_FrameAt                  = 0;
    float  m_RealSeconds              = 0;
    float  m_TimeElapsedServiceCall   = 0;
    int    m_ConnectionAttemptCounter = 0;
    float  m_SecondsToAttempt         = -1;  // below 0: none is due
    float  m_OwnAwaySeconds           = 0;
    int    m_DisconnectCounts         = 0;   // during this match
    float  m_SecondsToForfeit         = -1;  // for having lost the line too often; below 0: he hasn't
    bool   m_IsPutAway                = false;
};
