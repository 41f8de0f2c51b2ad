#pragma once

#include "baker/clips/ClipPlan.h"

// How fielders take the ball. A take is posed once, and adapts to every ball in the match's tables: the fielder runs, steps or
// dives as far as necessary, and bends until his hands reach the ball.
//
//     "Standing": { "keys": [
//         { "at": -1, "pose": { "from": "Ready" } },                  // -1: when the clip begins, -0.5: halfway to the ball
//         { "at": 0, "pose": { "from": "Ready" } },                   // takes the ball
//         { "at": 0.12, "gives": 0.15 },                             // later: seconds after it, on from that pose
//         { "at": 0.8, "pose": { "from": "BallInHands" } } ] }
struct TakeKey
{
    float      at = 0;
    PoseChange pose;
    bool       stops = false;
    float      gives = 0;  // how far the hands have moved with the ball by then, in metres
};

struct TakePlan
{
    std::vector<TakeKey> keys;
    Vector2              travels = Vector2(0);  // to the right and ahead: 1 if he moves to the ball, 0 if he leans
    StridePlan           stride;                // from the take on
};
using TakeLibrary = std::map<std::string, TakePlan>;

struct TakenBall
{
    float       seconds = 0;     // since the start of the clip
    Vector3     place   = Zero;  // relative to the fielder at that time
    ContactKind with    = ContactKind::BothHands;
};

// None if a pose is missing or no key takes the ball; `problem` then says so.
std::optional<MadeClip> MakeTake(const TakePlan& take, const TakenBall& ball, const PoseLibrary& poses, std::string& problem);
