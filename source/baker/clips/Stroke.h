#pragma once

#include "baker/clips/ClipPlan.h"

// A stroke is posed once, for one ball. Its shots meet others, and send them elsewhere: feet, body and bat follow by
// themselves, and a change of the stroke is a change of all its shots. Strokes may begin as another one does.

// What a shot does with which ball, seen by a right-handed batsman who stands at the origin: he looks to the off side, and
// the ball comes from his left.
struct StruckBall
{
    Vector3 contact   = Zero;
    float   to        = 180;  // degrees: 0 past the keeper, 90 square on the leg side, 180 past the bowler, 270 to point
    float   degreesUp = 0;
    float   speed     = 0;  // off the bat, metres a second
    float   seconds   = 0;  // from the beginning of the clip to the contact

    Vector3 GetDirection() const;
    Vector3 GetFace() const;  // where the bat's face looks as they meet
};

// From metres to the leg side of middle stump, up, and towards the bowler.
Vector3 ToPlaceOfContact(Vector3 legUpBowler);

struct StrokeKey
{
    std::optional<float> at;       // below 0: a part of the time before the contact, -1 at the beginning; else seconds after it
    std::optional<float> follows;  // how much it gives way to another ball, 0 to 1
    std::optional<bool>  stops;
    PoseChange           pose;  // on top of the same key of the stroke it begins as
};

struct StrokePlan
{
    std::string                      from;
    std::optional<Vector3>           contact;  // the ball for which it is posed, as the table of shots has it
    std::optional<float>             to, degreesUp, speed;
    std::optional<float>             frontFoot, backFoot;  // how far they go after the ball, 0 to 1
    std::optional<float>             swing;                // how far bat and body go on to where another ball is sent, 0 to 1
    std::map<std::string, StrokeKey> keys;                 // "Contact" is the one at 0
};
using StrokeLibrary = std::map<std::string, StrokePlan>;

// None if a name is missing; `problem` then says which.
std::optional<std::vector<PoseKey>> MakeStroke(const StrokePlan& plan, const StruckBall& ball, const StrokeLibrary& strokes,
                                               const PoseLibrary& poses, std::string& problem);
