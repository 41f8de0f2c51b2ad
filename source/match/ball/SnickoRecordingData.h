#pragma once

#include "engine/Math.h"

#include <vector>

// Where a player stands, and how far the animation is.
struct ActorPose
{
    Vector3    position  = Zero;
    Quaternion rotation  = NoRotation;
    int        stateHash = 0;
    float      statePart = 0;
};

// The ball and the striker in every fixed step in which they were close. Edge detection plays these back and forth.
struct SnickoRecordingData
{
    struct Sample
    {
        Vector3    ballPosition = Zero;
        Quaternion ballRotation = NoRotation;
        bool       hasHitBat    = false;
        bool       hasHitPad    = false;
        float      toBat        = 0;  // metres
        ActorPose  striker;
    };

    std::vector<Sample> samples;
    float               timeElapsed = 0;  // seconds between two samples
};
