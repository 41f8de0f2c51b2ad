#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/bowling/BowlerExtraRunEvent.h"
#include "match/bowling/BowlingSide.h"
#include "match/bowling/BowlingTypes.h"

#include <string>

class Animator;
struct BowlerStats;

// The bowler of a match. He shows the controls to the person who bowls, or works them himself for the computer; then he runs
// up, and his clip tells him when to let the ball go.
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
    using BowlerExtraRunEvent = ::BowlerExtraRunEvent;
    using BowlerStats         = ::BowlerStats;
    using ButtonTag           = ::ButtonTag;

    // Who bowls

    void               SetBowlerStats(const BowlerStats& bowlerStats);
    void               SetBowlerStatsForNets(BowlerType bowlerType, BowlerArm bowlerArm, BowlingSide bowlingSide,
                                             BowlingAnimType aBowlingAnimType);
    void               SelectOpponentBowler();        // the computer's captain chooses
    const BowlerStats* GetCurrentBowlerStat() const;  // none until somebody is chosen
    int                GetBowlerID() const;
    float              GetBowlerAttribute() const;  // skill and movement in one, from 0 to 100
    bool               IsFastBowler() const;
    BowlerArmAndSide   GetBowlerArmAndSide() const { return m_BowlerArmAndSide; }

    // Before the ball

    void                Reset();                   // everything is ready for the next ball
    void                OnButtonClick(int index);  // a delivery, or -1 for OK
    void                OnChangeBowlerSideButtonClick(ButtonTag buttonTag);
    BowlerDeliveryState GetDeliveryState() const;
    BowlingDeliveryType GetCurrentDeliveryType() const;
    BowlingDeliveryType GetPrevBallDeliveryType() const;
    int                 GetBowlerGridIndex() const { return mi_SelectedCellIndexBowlerAI; }  // where the computer aims
    bool                isSpeedInPerfectRange() const;
    void                HideHUDControls(bool isHidden);
    void                UnHideHUDControls();
    float               GetRandomiser() const { return m_Randomiser; }  // of this ball, from 0 to 1
    void                SetRandomiser(float randomiser) { m_Randomiser = randomiser; }

    // The run-up. Its clip calls the second and the third.

    Routine   TriggerBowlingAnim(float delay);  // for the fixed-step segment
    void      OnAnimationFinishedWithParam(int eventId);
    void      PlaySFXParent(const std::string& param);
    bool      GetIsBowlingStarted() const { return mb_IsBowlingTriggered; }
    Animator* GetBowlerAnimator() const;

    // Extras

    void                SetBouncedBall(bool isWide);  // one too many in an over is a no-ball
    void                IncBouncedBallCount();
    int                 GetMaxBouncers() const;  // in an over
    BowlerExtraRunEvent GetExtraRunEvent() const;
    void                takeNewBall();

private:
    BowlerArmAndSide m_BowlerArmAndSide           = BowlerArmAndSide::RightArmOverTheWicket;
    int              mi_SelectedCellIndexBowlerAI = 0;
    float            m_Randomiser                 = 0;
    bool             mb_IsBowlingTriggered        = false;
};
