#pragma once

#include "core/defines/PlayDefines.h"

// What is left of a new ball in a Test match: how old it is, and how rough the pitch.
struct BallWear
{
    int ballsFaced      = 0;   // in this innings
    int ballsAtNewBall  = 0;   // of it, when this ball was taken
    int oversForNewBall = 80;  // until the next one may be taken
    int innings         = 0;   // of the match, from 0
    int session         = 0;   // of the match

    // The part of what a bowler could get out of it, from 0 to 1.
    float GetLeftFor(Defines::BowlingDeliveryType delivery) const;

private:
    float GetSwing() const;
    float GetReverseSwing() const;
    float GetSpin() const;
    float GetLifeLeft() const;
};
