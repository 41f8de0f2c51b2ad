#include "match/batting/Running.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float End = 9.3f;

// How long one run takes, in seconds
constexpr float UsersRunSeconds = 3.345833f, ComputersRunSeconds = 3.745833f, RunSecondsPastKeeper = 3.795833f;
}

RunTargets GetRunTargets(bool isStrikerToBowlersEnd, bool isNonStrikerOnRight)
{
    const float side = isNonStrikerOnRight ? 1.0f : -1.0f;
    const float end  = isStrikerToBowlersEnd ? -1.0f : 1.0f;
    return { .striker = { -side * RunningLane, 0, end * End }, .nonStriker = { side * RunningLane, 0, -end * End } };
}

RunnerPose RunTowards(RunnerPose runner, Vector3 target, float speed, float seconds)
{
    constexpr float TurnsPerSecond = 16;

    const Vector3 way = target - runner.place;
    if (glm::length(way) > 0.01f)
        runner.turn = glm::slerp(runner.turn, LookRotation(way), std::min(1.0f, TurnsPerSecond * seconds));
    runner.place = MoveTowards(runner.place, target, speed * seconds);
    return runner;
}

bool GetHaveCrossed(Vector3 striker, Vector3 nonStriker, int runs)
{
    return runs % 2 == 0 ? striker.z < nonStriker.z : striker.z > nonStriker.z;
}

float GetRunsWorth(float seconds)
{
    return seconds / UsersRunSeconds;
}

RunDecision DecideRun(const RunChance& chance)
{
    constexpr float LateInnings = 0.8f, Double = 1.6f, Risky = 0.85f, Desperate = 0.75f, TemptedFrom = 0.65f, TemptedTo = 0.8f;

    const float worth  = chance.seconds / (chance.isFromKeeper ? RunSecondsPastKeeper : ComputersRunSeconds);
    const bool  isLate = chance.inningsPart >= LateInnings;
    if (worth >= 1)
        return { .runs = worth >= Double ? 2 : 1 };
    if (worth >= (isLate ? Desperate : Risky))
        return { .runs = 1, .isQuick = true, .isDived = isLate };
    return { .isNo = worth > TemptedFrom && worth < TemptedTo };
}
