#pragma once

#include "baker/clips/ClipPlan.h"
#include "baker/timelines/Route.h"

// What the body does for a while, independent of the legs: poses, with seconds since the start.
struct Gesture
{
    float                at = 0;
    std::vector<PoseKey> keys;
    float                heldSeconds = 0;  // after the last key

    float GetEnd() const { return at + keys.back().at + heldSeconds; }

    // Makes the gesture longer: it is repeated if it ends as it begins; otherwise it holds its last pose.
    void Stretch(float seconds, bool isRepeated);
};

// Closes the fingers of one hand for a while, whatever the arm does.
struct Grip
{
    Side    side = Side::Right;
    float   from = 0, until = 0;
    ArmPose fingers;
};

// All actions of one person in a scene.
struct Performance
{
    Route                route;
    std::vector<Gesture> gestures;  // each ends when the next one begins
    std::vector<Grip>    grips;
    BodyPose             rest   = GetStandingPose();  // the pose between gestures
    Vector3              mood   = Zero;               // for gestures without a mood
    bool                 hasBat = false;
    float                phase  = 0;  // 0 to 1, different for each person, so that they don't move at the same time
};

// Creates one clip for the whole scene, with real steps, and checks it.
MadeClip MakeClip(const Performance& performance, float seconds);

// A loop for a scene that waits at this time: the person keeps the pose of that moment, or repeats the act now and then.
MadeClip MakeWait(const Performance& performance, float at);
