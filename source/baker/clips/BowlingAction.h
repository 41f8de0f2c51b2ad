#pragma once

#include "baker/clips/ClipPlan.h"
#include "match/bowling/BowlingSide.h"

// How one bowler differs from the others of his style, so that players know him from afar.
struct BowlingManner
{
    std::string style;         // a clip in content/Clips/Bowling
    float       arm      = 0;  // degrees that it is lower as the ball leaves it
    float       leap     = 0;  // metres higher, before the crease
    float       sideOn   = 0;  // degrees further round, there
    float       frontArm = 0;  // metres that the other hand is higher
    float       pace     = 1;  // of the run-up
    float       runUp    = 1;  // how far he comes from, beside the others
};

// Where the ball leaves a right hand: beside the middle of the pitch over and round the wicket, and how far along it.
struct ReleaseLine
{
    float over = 0, round = 0, from = 0;

    // Where a run-up begins that takes the hand so far, and lets go on that line.
    Vector3 GetMark(float line, Vector3 toRelease) const { return { line - toRelease.x, 0, from - toRelease.z }; }
};

// content/Data/GamePlay/BowlingActions.json
struct BowlingActions
{
    std::map<std::string, ReleaseLine>   styles;
    std::map<std::string, BowlingManner> actions;
};

// None if a pose is missing; `problem` then says so.
std::optional<MadeClip> MakeBowlingAction(const ClipPlan& style, const BowlingManner& manner, BowlingSide side,
                                          PoseLibrary poses, std::string& problem);

// The clip of an action, "FM_Corvath". Its name tells the match for which side of the wicket it is. Both are the same until the
// ball has left the hand.
std::string GetBowlingClip(const std::string& action, BowlingSide side = BowlingSide::kOverTheWicket);
