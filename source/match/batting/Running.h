#pragma once

#include "engine/Math.h"

// How batsmen run between the wickets, and when the computer's batsmen run.

inline constexpr float RunningSpeed     = 5.8f;  // at which the run clip plays at its own pace
inline constexpr float BaseRunningSpeed = 4.8f;  // the scene's value and the batsman's shoes add to it

// The batsmen turn for a second run only if GetRunsWorth is more than this.
inline constexpr float LeastWorthOfSecondRun = 1.8f;

inline constexpr float RunningLane = 1.75f;  // metres from the middle of the pitch, on either side

// Where a run begins and ends. Each batsman keeps to his side of the pitch, so that they pass each other, and runs so far that
// his bat, which slides along the ground, is well over the line.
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

// How many runs the batsmen can take until the ball is back at the stumps after so many seconds.
float GetRunsWorth(float seconds);

struct RunChance
{
    float seconds      = 0;      // until the ball is back
    float inningsPart  = 0;      // how much of the innings is over, from 0 to 1: towards its end the batsmen risk more
    bool  isFromKeeper = false;  // the ball has gone past the keeper
};
struct RunDecision
{
    int  runs    = 0;      // 2: the batsmen turn for another one
    bool isQuick = false;  // a tight single, which is called aloud
    bool isDived = false;
    bool isNo    = false;  // one batsman wanted the run, and the other sends him back
};
RunDecision DecideRun(const RunChance& chance);

// Before they run, the batsmen look where the ball goes.
inline constexpr float LookSeconds = 0.4f;
