#pragma once

#include "engine/Math.h"

// How batsmen run between the wickets, and when the computer's do.

inline constexpr float RunningSpeed     = 5.8f;  // at which the run clip plays at its own pace
inline constexpr float BaseRunningSpeed = 4.8f;  // the scene and the batsman's shoes add to it

// A second run can be called only on a ball that is worth more.
inline constexpr float LeastWorthOfSecondRun = 1.8f;

inline constexpr float RunningLane = 1.75f;  // metres from the middle of the pitch, on either side

// Each keeps to his side of the pitch, so that they pass each other, and runs to where a bat that slides along the ground is well
// over the line.
struct RunTargets
{
    Vector3 striker = Zero, nonStriker = Zero;
};
RunTargets GetRunTargets(bool isStrikerToBowlersEnd, bool isNonStrikerOnRight);

struct RunnerPose
{
    Vector3    place = Zero;
    Quaternion turn  = NoRotation;
};
RunnerPose RunTowards(RunnerPose runner, Vector3 target, float speed, float seconds);

// `runs` are those completed on this ball: every one changes the ends.
bool GetHaveCrossed(Vector3 striker, Vector3 nonStriker, int runs);

// How many runs a ball allows that will be back at the stumps after so many seconds.
float GetRunsWorth(float seconds);

struct RunChance
{
    float seconds      = 0;      // until the ball is back
    float inningsPart  = 0;      // how much of the innings is over, from 0 to 1: at its end they risk more
    bool  isFromKeeper = false;  // the ball has gone past him
};
struct RunDecision
{
    int  runs    = 0;      // 2: they turn for another one
    bool isQuick = false;  // a tight single, which is called aloud
    bool isDived = false;
    bool isNo    = false;  // somebody wanted it, and is sent back
};
RunDecision DecideRun(const RunChance& chance);

// Before they set off, they look where it goes.
inline constexpr float LookSeconds = 0.4f;
