#pragma once

#include "core/defines/Constants.h"

inline constexpr int BallsPerOver     = 6;
inline constexpr int SuperOverWickets = 2;

inline constexpr std::size_t SuperOverSquad = 4;  // players of a side that the screens list in a super over

// In a session of a Test. With fewer balls left, the next innings begins after the break.
inline constexpr int FewestBallsForInnings = 30;

// The rules of a match, which never change while it is played.
struct MatchLaws
{
    bool isTest              = false;
    bool isSuperOver         = false;  // the whole match is a super over: two wickets end an innings
    bool isTieBroken         = true;   // by a super over
    bool hasStrategicTimeOut = false;  // in place of drinks
    int  overs               = 20;     // per innings; in a Test per day
    int  maxOversPerBowler   = 4;      // unlimited in Tests
    int  oversForNewBall     = 0;      // after so many overs, the fielding side of a Test may take a new ball
    bool isOnline            = false;  // the openers follow the batting order
    bool isFromTest          = false;  // a scenario from a Test match: white clothes and the red ball
    int  ballsOfChase        = 0;      // for a scenario whose chase ends within an over; 0: the chase has all its overs

    bool GetIsInWhites() const { return isTest || isFromTest; }

    int GetOversInASession() const { return overs / Defines::testSessionsInADay; }
    int GetOversInAMatch() const { return overs * Defines::testDays; }  // a Test's
};

// A fifth of the innings, rounded up.
constexpr int GetOversPerBowler(int overs)
{
    return (overs + 4) / 5;
}

// If true, the bowler's speed bar can show a green part in which the ball is hard to hit, and the computer bats differently. No
// mode uses it.
inline constexpr bool IsGreenBarAvailable = false;
