#pragma once

#include "engine/scenes/Component.h"
#include "match/fielding/FieldSetting.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/Stages.h"
#include "online/match/RecordWire.h"

#include <deque>
#include <optional>

class GamePlayController;
class MLManager;
struct RoomEvent;

// Keeps the two devices of an online match together.
//
// The batting player's device decides the ball, because timing a shot leaves no room for a delay. It gets the bowler's choices as
// commands, and sends each entry of the ball's record as it is written. The other device plays that record while it still grows, a
// moment behind. It never waits for a late entry in the middle of a throw: it slows down when it comes close to the end of what it
// has. When the ball is dead, both go on with the same outcome and the same luck; before the next one, each waits for the other.
class MatchLink : public Component
{
    REFLECTED(MatchLink);

public:
    void Join(GamePlayController& play);

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    bool GetResolves() const;  // the ball in play is decided here

    // Out
    void OnCommand(const Command& command, Driver from);
    void OnRecorded(const ReplayEntry& entry);
    void SendField();
    void SendClock();

    // In
    void OnEvent(const RoomEvent& event);
    void OnMLEnterState(const Protocol::Table& data);
    void ApplyCommands();
    bool GetIsDue(const Command& command) const;
    void ApplyField();

    // Together
    void ShareOutcome(Resume resume);
    void MeetBeforeBall(Resume resume);
    void MeetAtEntry(Resume resume);
    void Meet();
    void TakeNextValues(const RoleValues& values);
    void FollowClock();
    void WatchWaits(float seconds);
    void OnMatchEnded();
    void OnForfeit(bool isWon);

    Handle<GamePlayController>  m_Play;
    std::deque<Command>         m_Commands;  // of the other player, until play is ready for them
    std::optional<FieldSetting> m_FieldToSet;
    std::optional<FieldSetting> m_SentField;

    bool  m_IsArmed      = false;  // choices for the next ball are open
    bool  m_IsBallLive   = false;  // from the run-up until it is dead
    float m_ClockIn      = 0;      // seconds until this device's clock is sent again
    float m_KnownSeconds = 0;      // of the record, as far as it has arrived

    std::optional<RecordWire::Outcome> m_Outcome;  // of the ball in play, by the other device: all of its record is here
    std::optional<Resume>              m_WaitsForOutcome;
    std::optional<Resume>              m_WaitsToMeet;
    int                                m_Ball       = 0;                // how many were begun here; 0 before the first
    int                                m_RemoteBall = -1;               // and there
    int                                m_Score = 0, m_RemoteScore = 0;  // before that ball, as one number each

    float m_WaitedSeconds  = 0;      // real ones, for the other player
    float m_StalledSeconds = 0;      // without more of the ball that he decides
    float m_IdleSeconds    = 0;      // while he waits for this one
    bool  m_HasEntered     = false;  // the ground is loaded, and shown
    bool  m_IsShowingWait  = false;
    bool  m_IsOver         = false;
};
