#pragma once

#include "core/defines/FielderAnimation.h"
#include "core/defines/HandType.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallTypes.h"
#include "match/batting/BattingStatus.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FielderStats.h"

#include <string>
#include <string_view>

class Animator;
class Ball;
class FieldingManager;
struct PlayerDetails;

// Whoever can have the ball in his hands: the nine fielders, the bowler once he has bowled, and the keeper. He runs to where he
// takes it, takes it and throws it in. What he does is decided before he moves: see Gathering.h and ReturnChoice.h.
class FielderControllerBase : public Component
{
    REFLECTED(FielderControllerBase);

public:
    using HandType     = ::HandType;
    using FielderStats = ::FielderStats;

    virtual void Reset();  // before every ball
    virtual void OnBowlingStarted()                                       = 0;
    virtual void PlayAppealAnimation()                                    = 0;
    virtual void PlayWicketCelebrationAnim(const GameObject* wicketTaker) = 0;  // none: nobody caught it

    void                SetFielderAttributes(const PlayerDetails& details);
    const FielderStats& GetFielderStats() const { return m_FielderStats; }

    float GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1

    Transform& GetBody() const;  // what runs and turns

    virtual FieldPlayer GetFieldPlayer() const;  // as whoever decides about a ball knows him

    virtual void ActivateFielder(const Gathering& gathering);  // he goes for a ball that was hit
    void         StopBallChase();                              // another one has it
    void         catchTheBall();                               // it arrives in his hands
    virtual void SetHandsBallObjectActive(HandType type);      // from now on it is there; only the first time counts

    const Gathering& GetGathering() const { return m_Gathering; }  // where he takes it, if he goes for it
    bool             GetIsThrowing() const { return m_IsThrowing; }

    bool      GetBallCaught() const { return mb_BallCaught; }
    bool      GetHasDropped() const { return m_HasDropped; }  // a catch, on this ball
    Vector3   GetBallInHandPosition() const;
    Animator* GetAnimatorController() const { return m_AnimatorController.Get(); }

    Routine DoSmoothRotate(Vector3 toPosition);  // for the fixed-step segment

protected:
    void OnCreate() override;

    // What he does now. Another task takes its place, and all end with the ball.
    void Begin(Routine task);
    void StopTask();
    bool GetIsBusy() const;

    Routine         GoTo(Vector3 place, float byTime, Vector3 facing, bool isRunningOn);
    virtual Routine Return() { return ThrowIn(); }  // what he does with the ball when he has it
    Routine         ThrowIn();
    Routine         WaitForClip(float part);  // until so much of it is over, or another one plays

    void         PlayTrigger(std::string_view trigger);
    virtual void PlayTake(const FielderTake& take);
    virtual void PlayThrow(bool isDeep);
    void         Face(Vector3 place, float seconds);  // a little, in every step
    void         LetGo();                             // the throw leaves his hand
    void         ShowBall(HandType hand);
    void         HideBall();

    virtual BattingStatus GetCatch() const { return BattingStatus::kCatchOut; }

    static Ball*            GetBall();
    static FieldingManager* GetManager();
    static float            GetBallTime();  // seconds since it was hit, or bowled

private:
    Routine Gather(Gathering gathering);
    Routine Keep();
    void    OnAnimationFinishedWithParam(int eventId);

    Handle<Animator>   m_AnimatorController;
    Handle<GameObject> m_LeftHandBallObject;
    Handle<GameObject> m_RightHandBallObject;

    FielderStats m_FielderStats;
    float        m_Randomiser = 0;
    Gathering    m_Gathering;
    RoutineId    m_Task        = RoutineId::None;
    ThrowType    m_ThrowType   = ThrowType::kNone;
    bool         mb_BallCaught = false;
    bool         m_HasDropped  = false;
    bool         m_IsThrowing  = false;
};

// "TriggerRunCatch"
std::string GetTrigger(FielderAnimation animation);
