#pragma once

#include "baker/clips/ClipPlan.h"

// A stroke is posed once, for one ball. Its shots play other balls in other directions, and adapt feet, body and bat
// automatically, so a change of the stroke changes all its shots. A stroke can begin as another one.

// The ball that a shot plays, and where it goes, as a right-handed batsman at the origin sees it: he faces the off side, and
// the ball comes from his left.
struct StruckBall
{
    Vector3 contact   = Zero;
    float   to        = 180;  // degrees: 0 past the keeper, 90 square on the leg side, 180 past the bowler, 270 to point
    float   degreesUp = 0;
    float   speed     = 0;  // off the bat, metres a second
    float   seconds   = 0;  // from the start of the clip to the contact

    Vector3 GetDirection() const;
    Vector3 GetFace() const;  // the direction of the bat's face at the contact
};

// `legUpBowler` is in metres: to the leg side of middle stump, up, and towards the bowler.
Vector3 ToPlaceOfContact(Vector3 legUpBowler);

struct StrokeKey
{
    std::optional<float> at;  // below 0: a part of the time before the contact, -1 at the start; otherwise seconds after it
    std::optional<float> follows;  // how much the key adapts to another ball, 0 to 1
    std::optional<bool>  stops;
    PoseChange           pose;  // changes to the same key of the stroke that it begins as
};

struct StrokePlan
{
    std::string                      from;
    std::optional<Vector3>           contact;  // the ball for which it is posed, as in the shot table
    std::optional<float>             to, degreesUp, speed;
    std::optional<float>             frontFoot, backFoot;  // how far they move towards another ball, 0 to 1
    std::optional<float>             swing;                // how much bat and body turn towards another direction, 0 to 1
    std::map<std::string, StrokeKey> keys;                 // "Contact" is the key at 0
};
using StrokeLibrary = std::map<std::string, StrokePlan>;

// None if a name is unknown; `problem` then names it.
std::optional<std::vector<PoseKey>> MakeStroke(const StrokePlan& plan, const StruckBall& ball, const StrokeLibrary& strokes,
                                               const PoseLibrary& poses, std::string& problem);
