#pragma once

#include "core/defines/PlayDefines.h"

// What is left of a new ball in a Test match: how old it is, and how rough the pitch.
struct BallWear
{
    int ballsFaced      = 0;   // in this innings
    int ballsAtNewBall  = 0;   // of the innings, when this ball was taken
    int oversForNewBall = 80;  // until the next one may be taken
    int innings         = 0;   // of the match, from 0
    int session         = 0;   // of the match

    // How much of the bowler's swing or spin is left, from 0 to 1.
    float GetLeftFor(Defines::BowlingDeliveryType delivery) const;

private:
    float GetSwing() const;
    float GetReverseSwing() const;
    float GetSpin() const;
    float GetLifeLeft() const;
};
