#pragma once

#include "core/defines/Constants.h"

inline constexpr int BallsPerOver     = 6;
inline constexpr int SuperOverWickets = 2;

// What a match is played by, from its first ball to its last.
struct MatchLaws
{
    bool isTest              = false;
    bool isSuperOver         = false;  // nothing but one: two wickets end an innings
    bool isTieBroken         = true;   // by a super over
    bool hasStrategicTimeOut = false;  // in place of drinks
    int  overs               = 20;     // of an innings; in a Test of a day
    int  maxOversPerBowler   = 4;      // in a Test nobody counts
    int  oversForNewBall     = 0;      // how old the ball is when a Test side may have a new one
    bool isOnline            = false;  // both openers go in by the batting order
    bool isFromTest          = false;  // a scenario out of a Test: in white, with its ball
    int  ballsOfChase        = 0;      // of a scenario that ends in mid-over; 0: the chase has all its overs

    bool GetIsInWhites() const { return isTest || isFromTest; }

    int GetOversInASession() const { return overs / Defines::testSessionsInADay; }
    int GetOversInAMatch() const { return overs * Defines::testDays; }  // a Test's
};

// A fifth of the innings, rounded up.
constexpr int GetOversPerBowler(int overs)
{
    return (overs + 4) / 5;
}

// The bowler's speed bar may show in green where the ball is hard to hit; the computer then bats differently. No mode offers it.
inline constexpr bool IsGreenBarAvailable = false;
