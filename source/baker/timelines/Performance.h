#pragma once

#include "baker/clips/ClipPlan.h"
#include "baker/timelines/Route.h"

// What the body does for a while, wherever the legs take it meanwhile: poses at seconds from its beginning.
struct Gesture
{
    float                at = 0;
    std::vector<PoseKey> keys;
    float                heldSeconds = 0;  // after the last key

    float GetEnd() const { return at + keys.back().at + heldSeconds; }

    // A gesture that ends as it begins is repeated; any other holds its last pose.
    void Stretch(float seconds, bool isRepeated);
};

// The fingers of one hand, which close round something for a while, whatever the rest of the arm does.
struct Grip
{
    Side    side = Side::Right;
    float   from = 0, until = 0;
    ArmPose fingers;
};

// All that one person does in a scene.
struct Performance
{
    Route                route;
    std::vector<Gesture> gestures;  // one that begins cuts short the one before it
    std::vector<Grip>    grips;
    BodyPose             rest   = GetStandingPose();  // between them
    Vector3              mood   = Zero;               // whenever a gesture has none of its own
    bool                 hasBat = false;
    float                phase  = 0;  // 0 to 1: no two people of a group step, sway or breathe together
};

// One clip for the whole scene, with real steps and checked like any other.
MadeClip MakeClip(const Performance& performance, float seconds);
