#pragma once

#include "match/fielding/StumpsGuard.h"

// The bowler as a fielder, once the ball has left his hand. He holds every catch and never throws. BowlerController does the
// rest.
class FieldingBowler : public StumpsGuard
{
    REFLECTED(FieldingBowler);

public:
    void OnBowlingStarted() override {}
    void PlayAppealAnimation(BattingStatus appeal) override;
    void PlayWicketCelebrationAnim(const GameObject* wicketTaker) override;

    void MakeWay() { Begin(LeaveRunningLane()); }  // steps aside for the batsmen when no throw will come to him

protected:
    const Movements& GetMovements() const override;
    bool             GetIsKeeper() const override { return false; }
    void             OnBallTaken() override;

private:
    Routine LeaveRunningLane();
    Routine Hold();
    Routine Appeal(BattingStatus appeal);
    Routine Celebrate();
};
