#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/scenes/Component.h"
#include "match/fielding/FieldSetting.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/Stages.h"
#include "online/match/MatchSnapshot.h"
#include "online/wire/RecordWire.h"

#include <deque>
#include <map>
#include <optional>

class GamePlayController;
class MLManager;
class Random;
struct SeatedPlayer;

// Keeps the devices of an online match together.
//
// The device of the striker's player decides the ball, because timing a shot leaves no room for a delay. It gets the bowler's choices
// as commands, and sends each entry of the ball's record as it is written. The others play that record while it still grows, a moment
// behind. They never wait for a late entry in the middle of a throw: they slow down when they come close to the end of what they
// have. When the ball is dead, all go on with the same outcome and the same luck; before the next one, each waits for the others.
// RoleOwners.h says who plays whom.
class MatchLink : public Component
{
    REFLECTED(MatchLink);

public:
    void Join(GamePlayController& play);
    // After a restart of this game, the match before its first ball becomes the one that the others play.
    void GoOnWith(MatchInfo& match);

    // Before the first ball. All devices know the room's name, so each draws the same from it.
    static Random MakeCommonLuck();

    // This device has loaded the ground, and others haven't yet.
    bool GetIsAwaitingEntry() const { return m_WaitsToMeet && m_Ball == 0; }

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
    void Take(const RoomEvent& event);
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void TakeDecision(const SeatedPlayer& sender, const RoomEvent& event, const Protocol::Table& data);
    void ApplyCommands();
    bool GetIsDue(const Command& command) const;
    bool GetIsOwner(const std::string& user, Role role) const;
    void ApplyField();

    // Together
    void                ShareOutcome(Resume resume);
    const SeatedPlayer* FindDiffering() const;
    void                MeetBeforeBall(Resume resume);
    void                MeetAtEntry(Resume resume);
    void                Meet();
    void                TakeNextValues(const RoleValues& values);
    void                FollowClock();

    // For a device that doesn't have the match: see MatchSnapshot.h
    void            OnSnapshotEvent(const RoomEvent& event, const Protocol::Table& data);
    void            MakeRoomFor(const SeatedPlayer& returned);
    bool            GetIsMatchLost() const;
    Protocol::Table MakeMeeting() const;  // where this device stands
    void            BowlAgain();
    void            Resync();
    void            AnswerAskers();

    // A spectator's device follows at its own pace: whatever comes too early for it waits on the tape.
    void       Tape(const RoomEvent& event);
    void       PlayTape();
    bool       GetIsDue(const RoomEvent& event) const;
    static int GetBallOf(const Protocol::Table& meeting);
    void       CatchUp(float seconds);

    const SeatedPlayer* FindAwaited() const;  // who has to do something before play can go on
    const char*         DescribeWait(const SeatedPlayer* awaited) const;
    int                 GetBall(const std::string& user) const;
    void                WatchWaits(float seconds);
    void                OnMatchEnded();
    void                OnForfeit(bool isWon);
    void                BreakOff(MatchResult result);

    struct SentCommand
    {
        std::string user;
        Command     command;
    };
    // Before which ball another player stands, and his score so far, as one number
    struct Meeting
    {
        int ball = -1, score = 0;
    };

    Handle<GamePlayController>     m_Play;
    std::deque<SentCommand>        m_Commands;    // of the other players, until play is ready for them
    std::optional<FieldSetting>    m_KnownField;  // by all devices
    std::map<std::string, Meeting> m_Meetings;    // by user

    std::map<std::string, FieldSetting> m_FieldsToSet;  // by the user who has sent it

    bool  m_IsArmed      = false;  // choices for the next ball are open
    bool  m_IsBallLive   = false;  // from the run-up until it is dead
    float m_ClockIn      = 0;      // seconds until this device's clock is sent again
    float m_KnownSeconds = 0;      // of the record, as far as it has arrived

    std::optional<RecordWire::Outcome> m_Outcome;  // of the ball in play, by the other device: all of its record is here
    std::optional<Resume>              m_WaitsForOutcome;
    std::optional<Resume>              m_WaitsToMeet;
    std::optional<Resume>              m_WaitsForSnapshot;
    std::optional<MatchSnapshot>       m_Snapshot;  // until the match goes on with it
    bool                               m_IsResyncing = false;
    bool                               m_IsWatching  = false;
    std::deque<RoomEvent>              m_Tape;
    float                              m_BehindSeconds = 0;   // that the others have been in the next ball
    std::vector<int>                   m_Askers;              // for a snapshot, by their numbers in the room
    std::map<int, float>               m_Answered;            // for how many seconds their older questions may still arrive
    RoleValues                         m_NextValues;          // as last agreed on
    bool                               m_IsUnscored = false;  // a ball has begun, and isn't in the book yet
    int                                m_Ball       = 0;      // how many were begun here; 0 before the first
    int                                m_Score      = 0;      // before that ball

    float m_WaitedSeconds  = 0;      // real ones, for another player
    float m_StalledSeconds = 0;      // without more of the ball that he decides
    float m_AskIn          = 0;      // seconds until the others are asked for the match again
    float m_StoppedSeconds = 0;      // in the whole match, in the middle of a ball
    float m_IdleSeconds    = 0;      // while others wait for this one
    bool  m_HasEntered     = false;  // the ground is loaded, and shown
    bool  m_IsShowingWait  = false;
    bool  m_IsOver         = false;
};
