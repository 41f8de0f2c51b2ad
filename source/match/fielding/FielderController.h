#pragma once

#include "core/defines/FielderType.h"
#include "engine/scenes/Transform.h"
#include "match/ball/BallTypes.h"
#include "match/fielding/FielderControllerBase.h"

// One of the nine fielders; FieldingBowler and KeeperController are the other two.
class FielderController : public FielderControllerBase
{
    REFLECTED(FielderController);

public:
    using AnimationIndex = ::FielderAnimation;

    void Reset(float randomiser) override;

    // The fielder's place in the field. FielderType::None keeps the present type.
    void        SetInitialParameters(Vector3 position, FielderType type);
    FielderType GetInitialFielderType() const { return m_FielderType; }
    bool        isCloseFielder() const;

    FieldPlayer GetFieldPlayer() const override;

    void OnBowlingStarted() override;
    void Support(const ChasePlan::Support& support);
    void ChaseInVain(Vector3 gap, bool isLeaving);  // the ball runs past him there; then he may leave it to another
    void Miss(const ChasePlan::Miss& miss);
    void PlaySettleAnimation();  // for fielders who aren't needed for this ball

    void PlayAnimation(AnimationIndex animation) { PlayTrigger(GetTrigger(animation)); }
    void PlayAppealAnimation(BattingStatus appeal) override;
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker) override;

protected:
    bool GetHoldsCatch() const override;
    void OnBallTaken() override;

    std::vector<Obstacle> GetObstacles() const override;  // also everybody who stands in the middle of the ground

private:
    void OnTransitionToStanceAnimation();
    void PlayReadyAnimation();
    void OnAnimationFinished() { TossBallUp(); }
    void OnAnimationFinishedWithParam(int eventId);  // the clip of a throw releases the ball

    Routine RunInSupport(ChasePlan::Support support);
    Routine RunTowardsGap(Vector3 gap, bool isLeaving);
    Routine Shield(float ballTime);
    Routine ThrowIn();
    Routine LobBack();
    void    StepTowardsWickets(std::string_view steps, float seconds);
    Routine Appeal();
    Routine CelebrateCatch();
    Routine JoinCelebration(Handle<FielderControllerBase> host);
    Vector3 FindPlaceInHuddle(Vector3 host) const;

    bool GetIsNearKeeper() const { return GetBody().GetPosition().z > 0; }  // false: nearer to the bowler

    AnimationIndex PickAnimation(AnimationIndex first, AnimationIndex last) const;

    FielderType m_FielderType     = FielderType::None;
    Vector3     m_InitialPosition = Zero;
    ThrowType   m_ThrowType       = ThrowType::kNone;
    bool        m_IsThrowFlat     = false;
};
