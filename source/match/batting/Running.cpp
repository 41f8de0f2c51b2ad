#include "match/batting/Running.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Lane = 1.75f, End = 9.3f;

// Until both bats are over the line, as the clips run and turn
constexpr float SecondsOfOne = 3.15f, SecondsOfTwo = 6.75f;
}

RunTargets GetRunTargets(bool isStrikerToBowlersEnd, bool isNonStrikerOnRight)
{
    const float side = isNonStrikerOnRight ? 1.0f : -1.0f;
    const float end  = isStrikerToBowlersEnd ? -1.0f : 1.0f;
    return { .striker = { -side * Lane, 0, end * End }, .nonStriker = { side * Lane, 0, -end * End } };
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
    return seconds < SecondsOfTwo ? seconds / SecondsOfOne : 2 + (seconds - SecondsOfTwo) / SecondsOfOne;
}

RunDecision DecideRun(const RunChance& chance)
{
    constexpr float LateInnings = 0.8f, SafeBy = 0.25f, MisjudgedFrom = 0.94f, MisjudgedBy = 0.5f, TemptedBy = 0.6f;

    const bool  isLate = chance.inningsPart >= LateInnings;
    const float seems =
        chance.seconds - LookSeconds - (isLate ? 0 : SafeBy) + (chance.randomiser > MisjudgedFrom ? MisjudgedBy : 0);
    if (seems >= SecondsOfTwo)
        return { .runs = 2 };
    if (seems >= SecondsOfOne)
        return { .runs = 1, .isDived = isLate && seems < SecondsOfOne + SafeBy };
    return { .isNo = seems > SecondsOfOne - TemptedBy };
}
