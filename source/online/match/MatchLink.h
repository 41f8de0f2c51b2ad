#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/scenes/Component.h"
#include "match/gameplay/Stages.h"
#include "online/match/BallStep.h"
#include "online/match/MatchHandover.h"
#include "online/match/MatchSnapshot.h"
#include "online/match/Meeting.h"
#include "online/match/SentChoices.h"
#include "online/match/SpectatorTape.h"
#include "online/wire/RecordWire.h"

class GamePlayController;
class Random;

// Keeps the devices of an online match together.
//
// The device of the striker's player decides the ball, because timing a shot leaves no room for a delay. It gets the bowler's choices
// as commands, and sends each entry of the ball's record as it is written. The others play that record while it still grows, a moment
// behind. They never wait for a late entry in the middle of a throw: they slow down when they come close to the end of what they
// have. When the ball is dead, all go on with the same outcome and the same luck; before the next one, each waits for the others.
// BallStep.h has the way through a ball, and RoleOwners.h says who plays whom.
class MatchLink : public Component
{
    REFLECTED(MatchLink);

public:
    void Join(GamePlayController& play);
    // After a restart of this game, the match before its first ball becomes the one that the others play.
    void GoOnWith(MatchInfo& match);

    // Before the first ball. All devices know the room's name, so each draws the same from it.
    static Random MakeCommonLuck();

    BallStep            GetStep() const { return m_Step; }
    bool                GetIsAwaitingEntry() const { return m_Step == BallStep::Meeting && m_Ball.number == 0; }
    const SeatedPlayer* FindMissing() const;  // who hasn't come to the ball at which this device stands, or has another score
    bool                GetAreOthersAhead() const;  // in a later ball
    bool                GetIsEndKnown() const { return m_Ball.outcome.has_value(); }
    bool                GetIsStalled() const;  // the ball in the air, for want of its record

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // The ball in play, or the next one
    struct Ball
    {
        int   number       = 0;  // how many were begun here; 0 before the first
        int   score        = 0;  // before it
        float knownSeconds = 0;  // of its record, as far as it has arrived

        std::optional<RecordWire::Outcome> outcome;  // by the device that decides: all of its record is here
    };

    void Enter(BallStep step, std::optional<Resume> resume = {});
    void GoOn(BallStep step);
    bool GetResolves() const;  // the ball in play is decided here

    // The ball
    void OnArmed();
    void OnRunUp();
    void OnRecorded(const ReplayEntry& entry);
    void OnEvent(const RoomEvent& event);
    void Take(const RoomEvent& event);
    void TakeRecord(const SeatedPlayer& sender, const RoomEvent& event);
    void SendClock(float seconds);
    void FollowClock();

    // Together
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void ShareOutcome(Resume resume);
    void TakeOutcome();
    void MeetAtEntry(Resume resume);
    void MeetBeforeBall(Resume resume);
    void Meet();
    void TellMeeting() const;
    void TakeNextValues(const RoleValues& values);

    // A device that doesn't have the match
    void OnHandover(const RoomEvent& event, const Protocol::Table& data);
    void TakeMatch(const SeatedPlayer& sender, const Protocol::Table& data);
    void AnswerAskers();
    void MakeRoomFor(const SeatedPlayer& returned);
    void BowlAgain();
    void PlayTape(float seconds);

    void OnMatchEnded();
    void OnForfeit(bool isWon);
    void BreakOff(MatchResult result);

    Handle<GamePlayController>     m_Play;
    std::optional<SentChoices>     m_Choices;
    BallStep                       m_Step = BallStep::Loading;
    std::optional<Resume>          m_Resume;  // play stands still in this step, and goes on with the next one
    Ball                           m_Ball;
    std::map<std::string, Meeting> m_Meetings;    // where the other players are, by user
    RoleValues                     m_NextValues;  // as last agreed on

    MatchHandover                m_Handover;
    std::optional<MatchSnapshot> m_Snapshot;  // until the match goes on with it
    std::optional<SpectatorTape> m_Tape;      // for who only watches

    float m_ClockIn        = 0;  // seconds until this device's clock is sent again
    float m_StoppedSeconds = 0;  // in the whole match, in the middle of a ball
};
