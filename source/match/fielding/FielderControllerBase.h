#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Routine.h"
#include "match/ball/BallThrowInfo.h"
#include "match/fielding/FielderState.h"
#include "match/fielding/HandType.h"
#include "match/fielding/IntersectionInfo.h"

#include <vector>

class Animator;
struct SimulatedBallData;

// Whoever can have the ball in his hands: the nine fielders, the bowler once he has bowled, and the keeper.
class FielderControllerBase : public Component
{
    REFLECTED(FielderControllerBase);

public:
    using FielderState  = ::FielderState;
    using HandType      = ::HandType;
    using BallThrowInfo = ::BallThrowInfo;

    // He goes for a ball that flies along `data`. False: he can't, or another one has it.
    virtual bool ActivateFielder(const IntersectionInfo& intersectionData, const std::vector<SimulatedBallData>& data,
                                 int firstBounceIndex, bool isBowlerFielding) = 0;

    virtual void SetHandsBallObjectActive(HandType type);  // the ball is in his hand from now on
    virtual void catchTheBall() = 0;                       // it arrives there
    virtual void DropTheCatch() = 0;

    bool         GetBallCaught() const { return mb_BallCaught; }
    FielderState GetFielderState() const { return m_FielderState; }
    ThrowType    GetThrowType() const { return m_ThrowType; }
    Vector3      GetBallInHandPosition() const;
    Animator*    GetAnimatorController() const { return m_AnimatorController.Get(); }

    Routine DoSmoothRotate(Vector3 toPosition);  // for the fixed-step segment

protected:
    void OnCreate() override;

    Handle<Animator>   m_AnimatorController;
    Handle<GameObject> m_LeftHandBallObject;
    Handle<GameObject> m_RightHandBallObject;

    FielderState m_FielderState = FielderState::None;
    ThrowType    m_ThrowType    = ThrowType::kNone;
    HandType     m_HandType     = HandType::kBoth;
    bool         mb_BallCaught  = false;
};
