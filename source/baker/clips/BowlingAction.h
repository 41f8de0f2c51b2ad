#pragma once

#include "baker/clips/ClipPlan.h"
#include "match/bowling/BowlingSide.h"

// The differences between a bowler and others with the same style, so that players recognise him from a distance.
struct BowlingManner
{
    std::string style;         // a clip in content/Clips/Bowling
    float       arm      = 0;  // how many degrees lower his arm is at the release
    float       leap     = 0;  // how many metres higher he jumps before the crease
    float       sideOn   = 0;  // how many degrees more he turns his side to the batsman there
    float       frontArm = 0;  // how many metres higher his other hand is
    float       pace     = 1;  // speed of the run-up, compared with the style
    float       runUp    = 1;  // length of the run-up, compared with the style
};

// The release point for the right hand: its distance from the middle of the pitch over and round the wicket, and its place
// along the pitch.
struct ReleaseLine
{
    float over = 0, round = 0, from = 0;

    // The start of a run-up, if `toRelease` is the hand's way from there to the release on this line.
    Vector3 GetMark(float line, Vector3 toRelease) const { return { line - toRelease.x, 0, from - toRelease.z }; }
};

// content/Data/GamePlay/BowlingActions.json
struct BowlingActions
{
    std::map<std::string, ReleaseLine>   styles;
    std::map<std::string, BowlingManner> actions;
};

// None if a pose is missing; `problem` then names it.
std::optional<MadeClip> MakeBowlingAction(const ClipPlan& style, const BowlingManner& manner, BowlingSide side,
                                          PoseLibrary poses, std::string& problem);

// The name of an action's clip, such as "FM_Corvath". It contains the side of the wicket for the match. After the release, both
// sides are the same.
std::string GetBowlingClip(const std::string& action, BowlingSide side = BowlingSide::kOverTheWicket);
