#pragma once

#include "match/fielding/StumpsGuard.h"

// The bowler once the ball has left his hand. BowlerController does the rest.
class FieldingBowler : public StumpsGuard
{
    REFLECTED(FieldingBowler);

public:
    void OnBowlingStarted() override {}
    void PlayAppealAnimation() override;
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker) override;

protected:
    const Movements& GetMovements() const override;
    bool             GetIsKeeper() const override { return false; }
    BattingStatus    GetCatch() const override { return BattingStatus::kCaughtAndBowled; }
};
