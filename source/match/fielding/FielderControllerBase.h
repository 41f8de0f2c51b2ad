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
#include "match/fielding/TurningFeet.h"
#include "match/fielding/WayAround.h"

#include <string>
#include <string_view>
#include <vector>

class Animator;
class Ball;
class BallRecorder;
class FieldingManager;
struct PlayerDetails;

// A player who can field the ball: one of the nine fielders, the bowler after the release, or the keeper. This class runs to
// the ball and takes it, as a Gathering says; each subclass decides what follows.
class FielderControllerBase : public Component
{
    REFLECTED(FielderControllerBase);

public:
    virtual void Reset(float randomiser);  // before every ball, with the role's random value for it
    virtual void OnBowlingStarted()                                       = 0;
    virtual void PlayAppealAnimation(BattingStatus appeal)                = 0;
    virtual void PlayWicketCelebrationAnim(const GameObject* wicketTaker) = 0;  // null: nobody caught the ball

    void                SetFielderAttributes(const PlayerDetails& details);
    const FielderStats& GetFielderStats() const { return m_FielderStats; }

    float GetRandomiser() const { return m_Randomiser; }  // the random value for this ball, from 0 to 1

    Transform& GetBody() const;  // what runs and turns

    virtual FieldPlayer GetFieldPlayer() const;  // for the chase planner

    void ActivateFielder(const Gathering& gathering);                           // sends the player to the ball
    void StopBallChase();                                                       // another player takes the ball
    void catchTheBall();                                                        // called when the ball arrives in the hands
    void SetIsWatchingBall(bool isWatching) { m_IsWatchingBall = isWatching; }  // whether the head follows the ball

    const Gathering& GetGathering() const { return m_Gathering; }  // how and where he takes the ball, if he goes for it
    bool             GetIsThrowing() const { return m_IsThrowing; }

    bool      GetBallCaught() const { return mb_BallCaught; }
    bool      GetHasDropped() const { return m_HasDropped; }  // he has dropped a catch on this ball
    Vector3   GetBallInHandPosition() const;
    Animator* GetAnimatorController() const { return m_AnimatorController.Get(); }

    Routine DoSmoothRotate(Vector3 toPosition);  // for the fixed-step segment

protected:
    void OnCreate() override;

    // A fielder has one task at a time. Beginning another replaces it, and all end with the ball.
    void Begin(Routine task);
    void StopTask();
    bool GetIsBusy() const;

    Routine GoTo(Vector3 place, float byTime, Vector3 facing, bool isRunningOn);
    Routine Reach(Gathering gathering);  // until the moment before the take
    Routine RunUntil(Vector3 place, float within, float speed);
    Routine WaitForClip(float part);  // until so much of the clip is over, or another one plays
    Routine ComeUp();                 // from the end of a take until the fielder stands
    // Turns slowly, during that part of a clip in which the feet step. Call it again if the place changes.
    Routine TurnTo(Vector3 place, float seconds, float fromPart = 0, float toPart = 1);

    virtual std::vector<Obstacle> GetObstacles() const;                 // which the fielder runs round: the wickets
    Vector3                       GetNextOnWayTo(Vector3 place) const;  // call it in every step

    virtual bool GetIsHeldBack() const { return false; }  // the fielder may not begin the take yet
    virtual bool GetCanTake() const { return true; }      // whether the ball may be taken when it arrives
    virtual bool GetHoldsCatch() const { return true; }
    virtual void OnBallTaken() = 0;

    void         SetHandsBallObjectActive(HandType type);  // shows the ball in the hand; only the first call for a ball counts
    void         PlayTrigger(std::string_view trigger);
    void         SetMirrored(bool isMirrored);
    virtual void PlayTake(const FielderTake& take);
    void         Face(Vector3 place, float seconds);  // turns by one step's part
    void         Stride(Vector3 place, float speed);  // runs by one step's part
    void         ShowBall(HandType hand);
    void         HideBall();
    void         TossBallUp();

    static Ball*            GetBall();
    static FieldingManager* GetManager();
    static BallRecorder&    GetRecorder();
    static float            GetBallTime();  // seconds since it was hit, or bowled
    static void             EndBall(float signalDelay, bool isBowlerFielding = false);

    bool m_IsThrowing = false;
    bool m_IsCheering = false;  // or appeals

private:
    Routine Gather(Gathering gathering);
    void    OnPosed();
    void    StayInsideRope();
    void    SetRunningSpeed(float speed) const;  // so that the feet match it

    Handle<Animator>   m_AnimatorController;
    Handle<GameObject> m_LeftHandBallObject;
    Handle<GameObject> m_RightHandBallObject;
    Handle<GameObject> m_Head;

    FielderStats m_FielderStats;
    TurningFeet  m_Feet;
    float        m_Randomiser = 0;
    Gathering    m_Gathering;
    RoutineId    m_Task           = RoutineId::None;
    bool         mb_BallCaught    = false;
    float        m_MetresOut      = 0;  // distance from the middle of the ground in the last step
    bool         m_HasDropped     = false;
    float        m_Pace           = 0;      // the part of full speed that the fielder has reached since the task began
    bool         m_IsTurning      = false;  // by TurnTo, in this step
    bool         m_IsWatchingBall = false;
    float        m_WatchingPart   = 0;  // how far the head has turned to the ball
};

// The animator's name for it: "TriggerRunCatch".
std::string GetTrigger(FielderAnimation animation);
