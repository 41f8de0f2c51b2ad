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
// The device of the striker's player decides the ball, because timing a shot leaves no room for a delay. It gets the bowler's
// choices as commands, and sends each entry of the ball's record as it is written. The other devices play that record while it
// is still growing, a moment later. They never stop for a late entry: when they get close to the end of the record, they play
// more slowly. When the ball is dead, all devices continue with the same outcome and the same random values; before the next
// ball, each waits for the others. BallStep.h has the way through a ball, and RoleOwners.h says which player has which role.
class MatchLink : public Component
{
    REFLECTED(MatchLink);

public:
    void Join(GamePlayController& play);
    // After a restart of this game: replaces the newly made match with the one that the others are playing.
    void GoOnWith(MatchInfo& match);

    // Random values before the first ball. All devices derive the same ones from the name of the room.
    static Random MakeCommonLuck();

    BallStep            GetStep() const { return m_Step; }
    bool                GetIsAwaitingEntry() const { return m_Resume && m_Ball.number == 0; }
    const SeatedPlayer* FindMissing() const;        // the player who isn't at this device's ball yet, or has another score
    bool                GetAreOthersAhead() const;  // another player is in a later ball
    bool                GetIsStalled() const;       // the ball in play must wait for more of its record

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    // The ball in play, or the next one
    struct Ball
    {
        int   number       = 0;  // counts the balls that began on this device; 0 before the first
        int   score        = 0;  // before the ball
        float knownSeconds = 0;  // how much of the record has arrived

        std::optional<RecordWire::Outcome> outcome;  // sent by the device that decides, after the whole record
    };

    void Enter(BallStep step, std::optional<Resume> resume = {});
    void GoOn(BallStep step);

    // Only one device decides each ball.
    bool GetResolves() const;  // whether this one does
    bool GetIsDecider(const SeatedPlayer& player) const;

    static void PlayAtUsualSpeed();

    // During a ball
    void OnArmed();
    void OnRunUp();
    void OnRecorded(const ReplayEntry& entry);
    void OnEvent(const RoomEvent& event);
    void Take(const RoomEvent& event);
    void TakeRecord(const SeatedPlayer& sender, const RoomEvent& event);
    void SendClock(float seconds);
    void FollowClock();

    // Waiting for the others
    void OnMLEnterState(const SeatedPlayer& player, const Protocol::Table& data);
    void ShareOutcome(Resume resume);
    void TakeOutcome();
    void MeetAtEntry(Resume resume);
    void BeginWithOthers();
    void MeetBeforeBall(Resume resume);
    void Meet();
    void TellMeeting() const;
    void TakeNextValues(const RoleValues& values);

    // Without the match (MatchLink.CatchingUp.cpp)
    void OnHandover(const RoomEvent& event, const Protocol::Table& data);
    void TakeMatch(const SeatedPlayer& sender, const Protocol::Table& data);
    void AnswerAskers();
    void MakeRoomFor(const SeatedPlayer& returned);
    bool GetIsTakenBack(const SeatedPlayer& player, const Meeting& meeting) const;
    void TakeBackFor(const SeatedPlayer& player);
    void BowlAgain();
    void PlayTape(float seconds);
    void AskAgain();

    void OnMatchEnded();
    void OnForfeit(bool isWon);
    void BreakOff(MatchResult result);

    Handle<GamePlayController>     m_Play;
    std::optional<SentChoices>     m_Choices;
    BallStep                       m_Step = BallStep::Loading;
    std::optional<Resume>          m_Resume;  // set while play waits in this step
    Ball                           m_Ball;
    std::map<std::string, Meeting> m_Meetings;     // where the other players are, by user
    std::map<std::string, int>     m_TakenBack;    // balls that were bowled again for other players, by user
    std::vector<RoomEvent>         m_EarlyRecord;  // of the next ball, until it is armed here
    RoleValues                     m_NextValues;   // as last agreed by all devices

    MatchHandover                m_Handover;
    std::optional<MatchSnapshot> m_Snapshot;             // until the match continues from it
    bool                         m_IsCorrected = false;  // the score card, by the first player's
    std::optional<SpectatorTape> m_Tape;                 // only for spectators
    int                          m_SkippedAfter = -1;    // the last ball whose scenes a spectator didn't see to their end

    float m_ClockIn        = 0;  // seconds until this device sends its time again
    float m_StoppedSeconds = 0;  // total time for which a ball had to wait for its record
};
