#pragma once

#include "core/defines/KeeperAnimation.h"
#include "match/fielding/StumpsGuard.h"

class Delivery;

// The wicket-keeper. As soon as a ball is bowled he knows where it will reach him, and moves there. Who leaves his ground is
// stumped.
class KeeperController : public StumpsGuard
{
    REFLECTED(KeeperController);

public:
    using AnimationIndex = ::KeeperAnimation;

    void    Reset() override;
    void    SetInitialPosition();  // by who bowls and who bats
    Vector3 GetRootPosition() const;

    void OnBowlingStarted() override;

    void ResolveKeeperAnimation(const Delivery& delivery);  // it has left the bowler's hand

    void PlayAnimation(AnimationIndex animation);
    void PlayAppealAnimation() override;
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker) override;

protected:
    Routine          Return() override;
    void             PlayTake(const FielderTake& take) override;
    void             PlayThrow(bool isDeep) override;
    const Movements& GetMovements() const override;
    bool             GetIsKeeper() const override { return true; }
    BattingStatus    GetCatch() const override { return BattingStatus::kOutEdge; }

private:
    void    OnTransitionToStanceAnimation();
    bool    GetIsStumpingPossible() const;
    Routine LetPass();
    Routine DoStumping();
};

// "TriggerStumpingSettle"
std::string GetTrigger(KeeperAnimation animation);
