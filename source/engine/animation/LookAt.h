#pragma once

#include "engine/Math.h"

#include <span>

class Transform;

// How much of the way that is left to a target each part of a person goes; all from 0 to 1.
struct LookWeights
{
    float overall = 1;  // multiplies the next three
    float body    = 0;
    float head    = 1;
    float eyes    = 0;
    float clamp   = 0.5f;  // 0: he may look straight behind him; 1: only ahead
};

// Bends a person, whose bones look forward at rest, towards a place. Call it after every new pose, from Animator::onPosed.
void LookAt(Transform& body, Transform& head, std::span<Transform* const> eyes, Vector3 target, const LookWeights& weights);

// The same for one bone: by a part of the way, and never further than its joint allows.
void TurnTowards(Transform& bone, Vector3 target, float part, float largestDegrees);
