#include "match/batting/Running.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Lane = 1.75f, End = 9.3f;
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

float GetRunsWorth(float seconds, RunJudge judge)
{
    constexpr float SecondsOfARun = 3.345833f, Doubt = 0.4f, DoubtAboutKeeper = 0.45f;
    switch (judge)
    {
    case RunJudge::Computer: return seconds / (SecondsOfARun + Doubt);
    case RunJudge::ComputerPastKeeper: return seconds / (SecondsOfARun + DoubtAboutKeeper);
    case RunJudge::Player: break;
    }
    return seconds / SecondsOfARun;
}

RunDecision DecideRun(float runsWorth, float inningsPart)
{
    constexpr float TwoFrom = 1.6f, SafeFrom = 1, LateInnings = 0.8f, Tempting = 0.65f;
    const bool      isLate  = inningsPart >= LateInnings;
    const float     oneFrom = isLate ? 0.75f : 0.85f;

    if (runsWorth >= TwoFrom)
        return { .runs = 2 };
    if (runsWorth >= oneFrom)
        return { .runs = 1, .isDived = isLate && runsWorth < SafeFrom };
    return { .isNo = runsWorth > Tempting };
}
