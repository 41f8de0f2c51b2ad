#pragma once

#include "core/defines/FielderAnimation.h"
#include "core/defines/HandType.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/batting/BattingStatus.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FielderStats.h"
#include "match/fielding/WayAround.h"

#include <string>
#include <string_view>
#include <vector>

class Animator;
class Ball;
class BallRecorder;
class FieldingManager;
struct PlayerDetails;

// Every player who can field the ball: the nine fielders, the bowler once he has bowled, and the keeper. This class runs to the
// ball and takes it, as a Gathering says; each subclass decides what follows.
class FielderControllerBase : public Component
{
    REFLECTED(FielderControllerBase);

public:
    using HandType     = ::HandType;
    using FielderStats = ::FielderStats;

    virtual void Reset(float randomiser);  // before every ball, with his role's value for it
    virtual void OnBowlingStarted()                                       = 0;
    virtual void PlayAppealAnimation(BattingStatus appeal)                = 0;
    virtual void PlayWicketCelebrationAnim(const GameObject* wicketTaker) = 0;  // none: nobody caught it

    void                SetFielderAttributes(const PlayerDetails& details);
    const FielderStats& GetFielderStats() const { return m_FielderStats; }

    float GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1

    Transform& GetBody() const;  // what runs and turns

    virtual FieldPlayer GetFieldPlayer() const;  // for the chase planner

    void ActivateFielder(const Gathering& gathering);                           // he goes for the ball
    void StopBallChase();                                                       // it isn't his any more
    void catchTheBall();                                                        // it arrives in his hands
    void SetIsWatchingBall(bool isWatching) { m_IsWatchingBall = isWatching; }  // his head follows it

    const Gathering& GetGathering() const { return m_Gathering; }  // where he takes it, if he goes for it
    bool             GetIsThrowing() const { return m_IsThrowing; }

    bool      GetBallCaught() const { return mb_BallCaught; }
    bool      GetHasDropped() const { return m_HasDropped; }  // a catch, on this ball
    Vector3   GetBallInHandPosition() const;
    Animator* GetAnimatorController() const { return m_AnimatorController.Get(); }

    Routine DoSmoothRotate(Vector3 toPosition);  // for the fixed-step segment

protected:
    void OnCreate() override;

    // He has one task at a time. Another takes its place, and all end with the ball.
    void Begin(Routine task);
    void StopTask();
    bool GetIsBusy() const;

    Routine GoTo(Vector3 place, float byTime, Vector3 facing, bool isRunningOn);
    Routine Reach(Gathering gathering);  // until the moment before the take
    Routine RunUntil(Vector3 place, float within, float speed);
    Routine WaitForClip(float part);  // until so much of it is over, or another one plays
    Routine ComeUp();                 // out of a take, until his legs carry him
    // At his ease, for clips that step. He may come to know better where to only on the way.
    Routine TurnTo(Vector3 place, float seconds, float fromPart = 0, float toPart = 1);

    virtual std::vector<Obstacle> GetObstacles() const;                 // what he runs round: the wickets
    Vector3                       GetNextOnWayTo(Vector3 place) const;  // to be asked in every step

    virtual bool GetIsHeldBack() const { return false; }  // from starting a take
    virtual bool GetCanTake() const { return true; }      // now that its moment has come
    virtual bool GetHoldsCatch() const { return true; }
    virtual void OnBallTaken() = 0;

    void         SetHandsBallObjectActive(HandType type);  // he has the ball; only the first call counts
    void         PlayTrigger(std::string_view trigger);
    void         SetMirrored(bool isMirrored);
    virtual void PlayTake(const FielderTake& take);
    void         Face(Vector3 place, float seconds);  // a little, in every step
    void         Stride(Vector3 place, float speed);  // the same for a run
    void         ShowBall(HandType hand);
    void         HideBall();
    void         TossBallUp();

    static Ball*            GetBall();
    static FieldingManager* GetManager();
    static BallRecorder&    GetRecorder();
    static float            GetBallTime();  // seconds since it was hit, or bowled
    static void             EndBall(float signalDelay, bool isBowlerFielding = false);

    bool m_IsThrowing = false;

private:
    Routine Gather(Gathering gathering);
    void    OnPosed();
    void    StayInsideRope();
    void    SetRunningSpeed(float speed) const;  // of his feet

    Handle<Animator>   m_AnimatorController;
    Handle<GameObject> m_LeftHandBallObject;
    Handle<GameObject> m_RightHandBallObject;
    Handle<GameObject> m_Head;

    FielderStats m_FielderStats;
    float        m_Randomiser = 0;
    Gathering    m_Gathering;
    RoutineId    m_Task           = RoutineId::None;
    bool         mb_BallCaught    = false;
    float        m_MetresOut      = 0;  // from the middle of the ground, in the last step
    bool         m_HasDropped     = false;
    float        m_Pace           = 0;  // the part of his speed that he has gathered since his task began
    bool         m_IsWatchingBall = false;
    float        m_WatchingPart   = 0;  // how far his head has turned
};

// "TriggerRunCatch"
std::string GetTrigger(FielderAnimation animation);
