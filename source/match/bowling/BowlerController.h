#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/bowling/BowlerStats.h"
#include "match/bowling/BowlingPlan.h"
#include "match/bowling/BowlingSide.h"
#include "match/bowling/BowlingTypes.h"
#include "match/bowling/DeliveryInput.h"

#include <functional>
#include <optional>
#include <vector>

class Animator;
class PitchCursor;
class UIBowlingControl;
struct BallScored;

// Time scale of a ball's flight with the precision meter. Online it is always this one.
inline constexpr float PreciseFlight = 0.65f;

// The bowler's entry in the record of a ball: everything that was decided about the delivery. The bowler's name is in the
// record's book.
struct BowledBall
{
    PlannedBall      ball;
    BowlerArmAndSide armAndSide = BowlerArmAndSide::RightArmOverTheWicket;
    bool             isPerfect  = false;  // the speed line was stopped in the perfect band
    float            timeScale  = 1;      // of the flight. It sets the length of a step, so a replay needs the same value.
};

// While a lesson explains, the game stands still. The controls then run on real time, and can't bowl a no-ball.
struct BowlingLesson
{
    std::function<bool(const DeliveryCommand&)> allows;  // false refuses the step, and the player tries again

    bool hitsStumps = false;  // from either side of the wicket, however the ball moves
};

// The bowler of a match. A person, the computer, a peer or a script decides the steps of a delivery; this class then runs in,
// and releases the ball at the moment that the clip gives.
//
// DeliveryInput.h knows what can be decided next, BowlingPlan.h what the computer decides, and BowlerAbility.h what the bowler
// can do.
class BowlerController : public Component
{
    REFLECTED(BowlerController);

public:
    using BowlingDeliveryType = Defines::BowlingDeliveryType;
    using BowlerType          = Defines::BowlerType;
    using BowlerArm           = Defines::BowlerArm;
    using BowlingAnimType     = Defines::BowlingAnimType;

    // Who bowls. In a match this is the current bowler of MatchInfo.

    void               SetBowlerStatsForNets(BowlerType bowlerType, BowlerArm bowlerArm, BowlingSide bowlingSide,
                                             BowlingAnimType aBowlingAnimType);
    void               OverrideAction(BowlingAnimType action, BowlerArm arm, BowlingSide side);  // to try an action out
    const BowlerStats* GetCurrentBowlerStat() const;  // null until a bowler is chosen
    int                GetBowlerID() const;           // 0 without a bowler
    float              GetBowlerAttribute() const;    // skill and movement in one, from 0 to 100
    bool               IsFastBowler() const;
    BowlerArmAndSide   GetBowlerArmAndSide() const { return m_BowlerArmAndSide; }

    // Before the ball is bowled

    void Reset();       // back to the mark
    void BeginInput();  // called when the ball is armed

    // The buttons. Each only queues a command.
    void OnButtonClick(int index);  // a delivery, or -1 for OK
    void OnChangeBowlerSideButtonClick(ButtonTag buttonTag);

    // When all players are ready. With a remote player the run-up waits for this as well as for the last step.
    void OnPlayersReady();
    void SetLesson(std::optional<BowlingLesson> lesson) { m_Lesson = std::move(lesson); }  // from the next ball on
    void SetPitchPointer(int cell);
    void LimitLength(float from, float to);  // of this ball, in metres along the pitch; may be beyond the bowler's reach

    void                 OnBowlerCamAnimationFinishedCallback(BowlerDeliveryState currentbowlerDeliveryState);
    const DeliveryInput& GetInput() const { return m_Input; }
    BowlingView          GetView() const { return m_Input.GetView(); }
    BowlerDeliveryState  GetDeliveryState() const { return m_Input.GetState(); }
    int                  GetBowlerGridIndex() const;                           // the cell of the pitch at which the bowler aims
    bool                 GetIsWaitingForTap() const { return m_WaitsForTap; }  // the computer waits for a ContinueCommand
    float                GetRandomiser() const;                                // of this ball, from 0 to 1
    Vector2              GetFairPlace(Vector2 usual) const;                    // of the marker: see BowlingPlan.h

    // The run-up. Its clip calls the first two methods.

    void      OnAnimationFinishedWithParam(int eventId);
    void      PlaySFXParent(const std::string& param);
    void      SetTimeScaleAtBallRelease(float scale);  // a lower scale gives the batsman more time
    float     GetTimeScaleAtBallRelease() const { return timeScaleAtBallRelease; }
    bool      GetIsBowlingStarted() const { return mb_IsBowlingTriggered; }
    Animator* GetBowlerAnimator() const { return m_AnimatorController.Get(); }

    // The match controller listens, and passes these on through MatchEvents.
    Listeners<> onBowlingStarted;
    Listeners<> onBallReleased;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    BowlerStats* FindBowler();
    BowlerType   GetBowlerType() const;
    void         LoadBowlerAnimation();
    void         SetBowlingSide(BowlerArmAndSide armAndSide);
    void         TryOtherSide(const BallScored& scored);
    void         OnTransitionToStanceAnimation();
    void         ShowBallInHand(bool isShown);

    DeliverySetup MakeDeliverySetup(const BowlerStats& bowler) const;
    void          StopInput();
    void          StepInput(float seconds);
    void          ShowControls();
    void          ShowMarker();

    bool TakeStep(const DeliveryCommand& asked);
    bool ChangeSide(const BowlingSideCommand& command);
    bool takeNewBall(const NewBallCommand&);
    bool Continue(const ContinueCommand&);
    void CountCompulsoryEdge(BowlingDeliveryType type);
    void BowlIfReady();

    void             TriggerAIBowlingAnimWithDelay();  // the computer decides one step
    BowlingSituation GetSituation() const;
    PlannedBall      PlanNextBall() const;

    void    Bowl(const BowledBall& bowled);
    Routine TriggerBowlingAnim(float delay);
    void    InitiateBowlerAnimation();
    void    PlayRunUpSound();
    void    StopRunUpSound();
    void    ResolveBallParameters();
    void    ReleaseBall();
    Vector3 GetReleasePoint() const;

    Handle<Animator>         m_AnimatorController;
    Handle<GameObject>       m_BallObjectRightHand;
    Handle<GameObject>       m_BallObjectLeftHand;
    Handle<PitchCursor>      m_PitchCursor;
    Handle<UIBowlingControl> m_BowlingControls;

    std::optional<BowlerStats>     m_NetsBowler;
    BowlerArmAndSide               m_BowlerArmAndSide = BowlerArmAndSide::RightArmOverTheWicket;
    std::optional<BowlingAnimType> m_LoadedAction;

    DeliveryInput                m_Input;
    std::optional<BowlingLesson> m_Lesson;
    std::vector<BowlingPlan>     m_Plans;
    PlannedBall                  m_PlannedBall;
    bool                         m_WaitsForTap     = false;
    bool                         m_ArePlayersReady = false;
    std::optional<Vector2>       m_LengthLimit;  // from and to, in metres along the pitch

    std::optional<BowledBall> m_Bowled;
    RoutineId                 m_RunUp                = RoutineId::None;
    float                     timeScaleAtBallRelease = PreciseFlight;
    bool                      mb_IsBowlingTriggered  = false;
    bool                      m_HasLeapt             = false;  // after the leap the batsman sees where the ball will pitch
    bool                      m_IsBallResolved       = false;
    bool                      m_IsBallReleased       = false;
};
