#pragma once

#include "baker/clips/ClipPlan.h"

// How players take the ball. A take is posed once, and fits itself to every ball that a row of the match's tables has it
// meet: he runs, steps or dives as far as it needs, and bends until his hands are there.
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
    float      gives = 0;  // metres that the hands have gone with the ball by then
};

struct TakePlan
{
    std::vector<TakeKey> keys;
    Vector2              travels = Vector2(0);  // to the right and ahead: 1 if he goes all the way to the ball, 0 if he leans
    StridePlan           stride;                // from the moment of the take
};
using TakeLibrary = std::map<std::string, TakePlan>;

struct TakenBall
{
    float       seconds = 0;     // from the beginning of the clip
    Vector3     place   = Zero;  // from where he is then
    ContactKind with    = ContactKind::BothHands;
};

// None if a pose is missing or nobody takes the ball; `problem` then says so.
std::optional<MadeClip> MakeTake(const TakePlan& take, const TakenBall& ball, const PoseLibrary& poses, std::string& problem);
