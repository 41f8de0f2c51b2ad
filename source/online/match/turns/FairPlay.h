#pragma once

#include "engine/scenes/Component.h"

struct BallScored;

// Makes players lose the match who want to spoil it: by bowling three wides or no-balls in a row, or by repeatedly leaving the
// game while the ball is in the air.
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
    int  m_MinimizedCount         = 0;  // how often the player has left during a ball of this match
    bool m_IsBallLive             = false;
    bool m_IsAwayFromBall         = false;  // left before the ball was dead
};
