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

#include <optional>
#include <string>
#include <vector>

class Animator;
class BowlerCameraController;
class PitchCursor;
class UIBowlingControl;

// The bowler of a match. He shows the controls to the person who bowls, or works them himself for the computer; then he runs
// up, and his clip tells him when to let the ball go.
//
// He only carries out: DeliveryInput.h knows what can be decided next, BowlingPlan.h what the computer decides, and
// BowlerAbility.h what he is able to do.
class BowlerController : public Component
{
    REFLECTED(BowlerController);

public:
    using BowlerDeliveryState = ::BowlerDeliveryState;
    using BowlingDeliveryType = Defines::BowlingDeliveryType;
    using BowlerType          = Defines::BowlerType;
    using BowlerArm           = Defines::BowlerArm;
    using BowlingSide         = ::BowlingSide;
    using BowlerArmAndSide    = ::BowlerArmAndSide;
    using BowlingAnimType     = Defines::BowlingAnimType;
    using BowlingAIType       = Defines::BowlingAIType;
    using BowlingEvents       = ::BowlingEvents;
    using BowlerStats         = ::BowlerStats;
    using ButtonTag           = ::ButtonTag;

    // Who bowls. His figures are those of MatchInfo.

    void               SetBowlerStats(const BowlerStats& bowlerStats);  // for the next over: the match's record with this id
    void               SelectOpponentBowler();                          // the computer's
    void               SetBowlerStatsForNets(BowlerType bowlerType, BowlerArm bowlerArm, BowlingSide bowlingSide,
                                             BowlingAnimType aBowlingAnimType);
    const BowlerStats* GetCurrentBowlerStat() const;  // none until somebody is chosen
    int                GetBowlerID() const;           // 0 then
    float              GetBowlerAttribute() const;    // skill and movement in one, from 0 to 100
    bool               IsFastBowler() const;
    BowlerArmAndSide   GetBowlerArmAndSide() const { return m_BowlerArmAndSide; }

    // Before the ball

    void                Reset();                   // for the next one: he goes back to his mark
    void                OnButtonClick(int index);  // a delivery, or -1 for OK
    void                OnChangeBowlerSideButtonClick(ButtonTag buttonTag);
    void                takeNewBall();
    void                TriggerAIBowlingAnimWithDelay();  // one step of the computer
    void                OnBowlerCamAnimationFinishedCallback(BowlerDeliveryState currentbowlerDeliveryState);
    void                HideHUDControls() { m_AreControlsHidden = true; }
    void                UnHideHUDControls() { m_AreControlsHidden = false; }
    BowlerDeliveryState GetDeliveryState() const { return m_Input.GetState(); }
    BowlingDeliveryType GetCurrentDeliveryType() const { return m_Input.GetDeliveryType(); }
    BowlingDeliveryType GetPrevBallDeliveryType() const { return m_Input.GetPreviousDeliveryType(); }
    int                 GetBowlerGridIndex() const;  // the cell of the pitch at which he aims
    bool                isSpeedInPerfectRange() const;
    float               GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1

    // The run-up. Its clip calls the second and the third.

    Routine   TriggerBowlingAnim(float delay);  // for the fixed-step segment
    void      OnAnimationFinishedWithParam(int eventId);
    void      PlaySFXParent(const std::string& param);
    bool      GetIsBowlingStarted() const { return mb_IsBowlingTriggered; }
    Animator* GetBowlerAnimator() const { return m_AnimatorController.Get(); }

    // Whoever has to get ready for the ball, or to film it.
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
    void         StepIn();  // whoever bowls now takes the place of the last one
    void         LoadBowlerCameraAnimation(const std::string& action);
    void         SetBowlingSide();
    void         OnTransitionToStanceAnimation();
    void         ShowBallInHand(bool isShown);

    void        BeginInput(const BowlerStats& bowler);
    void        ChooseSide();                                          // the computer
    void        OnDecided();                                           // one of the choices
    void        MoveCamera(float from, float direction, float delay);  // between his mark, 0, and the pitch, 1
    PlannedBall PlanNextBall() const;

    void    InitiateBowlerAnimation();
    void    ResolveBallParameters();
    void    ReleaseBall();
    Vector3 GetReleasePoint() const;

    Handle<Animator>               m_AnimatorController;
    Handle<GameObject>             m_BallObjectRightHand;
    Handle<GameObject>             m_BallObjectLeftHand;
    Handle<PitchCursor>            m_PitchCursor;
    Handle<UIBowlingControl>       m_BowlingControls;
    Handle<BowlerCameraController> m_BowlingView;

    std::optional<BowlerStats> m_NetsBowler;
    int                        m_ShownBowler = 0;  // his id
    std::string                lastLoadedBowlerCameraAnimation;
    BowlerArmAndSide           m_BowlerArmAndSide = BowlerArmAndSide::RightArmOverTheWicket;

    DeliveryInput            m_Input;
    std::vector<BowlingPlan> m_Plans;
    PlannedBall              m_PlannedBall;
    float                    m_Randomiser        = 0;
    bool                     m_AreControlsHidden = false;

    RoutineId m_RunUp               = RoutineId::None;
    bool      mb_IsBowlingTriggered = false;
    bool      m_IsBallResolved      = false;
    bool      m_IsBallReleased      = false;
};
