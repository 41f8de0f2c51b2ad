#pragma once

#include "core/defines/FielderType.h"
#include "match/fielding/FielderControllerBase.h"

// One of the nine.
class FielderController : public FielderControllerBase
{
    REFLECTED(FielderController);

public:
    using FielderType    = ::FielderType;
    using AnimationIndex = ::FielderAnimation;

    void Reset() override;

    // His place in the field. None: he keeps the type that he has.
    void        SetInitialParameters(Vector3 position, FielderType type);
    FielderType GetInitialFielderType() const { return m_FielderType; }
    bool        isCloseFielder() const;

    FieldPlayer GetFieldPlayer() const override;

    void OnBowlingStarted() override;
    void BackUp(Vector3 place);     // another one takes it, and perhaps misses it
    void ChaseToRope(Vector3 end);  // nobody will take it

    void PlayAnimation(AnimationIndex animation) { PlayTrigger(GetTrigger(animation)); }
    void PlayAppealAnimation() override;
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker) override;

private:
    void    OnTransitionToStanceAnimation();
    void    PlayReadyAnimation();
    void    OnAnimationFinished();  // he tosses the ball up
    Routine RunUntil(Vector3 place, float within);
    Routine Celebrate(AnimationIndex animation, Vector3 towards);

    FielderType m_FielderType     = FielderType::None;
    Vector3     m_InitialPosition = Zero;
};
