#pragma once

#include "core/defines/MLEventData.h"
#include "core/singletons/Manager.h"
#include "online/session/EventChannel.h"
#include "online/session/MLEventCodes.h"
#include "online/session/MatchSearch.h"

#include <chrono>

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

    // The match has begun: a lost line is opened again, and whoever stays away for a minute has lost.
    void StartPlay() { m_IsInGamePlay = m_LocalUserState != MLState::kGameEnd; }
    bool GetHasWonByForfeit() const { return m_HasWonByForfeit; }
    // It is over, or given up. The others hear that this player has left.
    void ConcludeGame();

    // From kMasterIDReceived on the others hear of it, with whatever else belongs to the state.
    void                   SetLocalUserState(MLState state, Protocol::Table additionalData = {});
    MLState                GetLocalUserState() const { return m_LocalUserState; }
    MLState                GetRemoteUserState() const { return m_RemoteUserState; }
    // What came with it, for whoever was not there yet.
    const Protocol::Table& GetRemoteStateData() const { return m_RemoteStateData; }

    // Of this frame, by the real clock: the others live by it, however fast this game runs.
    float GetRealSeconds() const { return m_RealSeconds; }

    RoomClient&       GetClient() { return m_Client; }
    EventChannel&     GetEvents() { return m_Events; }
    MatchSearch&      GetSearch() { return m_Search; }
    const RoomPlayer* GetOpponent() const;  // also while he is absent
    // One of the two, and the same one on both devices: he chooses where both need one choice.
    bool              GetIsMasterClient() const { return m_Client.GetIsMaster(); }

    Listeners<const MLEventData&>     onMLEvent;
    Listeners<const Protocol::Table&> onMLEnterState;  // the opponent has reached another state
    Listeners<bool>                   onForfeit;       // one of them is gone for good; true if this player has won by it

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    // One of the two has the last ball in his book: the other one gets it too, and nobody can forfeit any more.
    bool GetIsDecided() const { return m_LocalUserState == MLState::kGameEnd || m_RemoteUserState == MLState::kGameEnd; }
    // Over, or given up, and left: nothing leads back.
    bool GetIsConcluded() const { return m_LocalUserState == MLState::kGameEnd && m_CurrentRoomName.empty(); }
    bool Connect();
    void OnAccount(bool isKnown);
    void Tell(MLManagerEvents event, std::string text = {});
    void OnSearchChanged();
    void OnConnected();
    void OnDisconnected(RoomClient::Cause cause);
    void OnJoined(bool isNew);
    void OnRefused(Protocol::Kind request, Protocol::RoomError error);
    void OnPlayerEntered(const RoomPlayer& player);
    void OnPlayerLeft(const RoomPlayer& player);
    void OnEvent(const RoomEvent& event);
    void UpdateReconnection(float seconds);
    void UpdateAbsence(float seconds);
    void UpdateOwnAbsence(float seconds);
    void Forfeit(bool isWon);

    RoomClient   m_Client;
    EventChannel m_Events{ m_Client };
    MatchSearch  m_Search{ m_Client };

    MLState         m_LocalUserState  = MLState::kNone;
    MLState         m_RemoteUserState = MLState::kNone;
    Protocol::Table m_RemoteStateData;
    std::string     m_CurrentRoomName;  // to which a lost line returns
    bool            m_IsInGamePlay    = false;
    bool            m_HasWonByForfeit = false;
    bool            m_WaitsForAccount = false;

    std::chrono::steady_clock::time_point m_FrameAt = std::chrono::steady_clock::now();

    float m_RealSeconds              = 0;
    float m_TimeElapsedServiceCall   = 0;
    int   m_ConnectionAttemptCounter = 0;
    float m_SecondsToAttempt         = -1;  // below 0: none is due
    float m_OpponentAwaySeconds      = -1;  // below 0: he is here
    float m_OwnAwaySeconds           = 0;
};
