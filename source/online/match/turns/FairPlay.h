#pragma once

#include "engine/scenes/Component.h"

struct BallScored;

// Whoever bowls three wides or no-balls in a row, or puts the game away while the ball is in the air again and again, only wants to
// spoil the match, and has lost it.
class FairPlay : public Component
{
    REFLECTED(FairPlay);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnBallScored(const BallScored& ball);
    void OnPauseChanged(bool isPaused);
    void WarnOrForfeit(int count, int last, const char* warning, const char* verdict);
    void GiveUp();

    int  m_ConsecutiveExtraCounts = 0;
    int  m_MinimizedCount         = 0;  // in this match, in the middle of a ball
    bool m_IsBallLive             = false;
    bool m_IsAwayFromBall         = false;  // put away before it was dead
};
