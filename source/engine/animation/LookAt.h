#pragma once

#include "engine/Math.h"

#include <span>

class Transform;

// How much each part of the body turns towards the target, each from 0 to 1 of the remaining way.
struct LookWeights
{
    float overall = 1;  // multiplies the next three
    float body    = 0;
    float head    = 1;
    float eyes    = 0;
    float clamp   = 0.5f;  // 0: he may look straight behind him; 1: only ahead
};

// Turns a person towards a place. The bones must look forward at rest. Call it after every new pose, from Animator::onPosed.
void LookAt(Transform& body, Transform& head, std::span<Transform* const> eyes, Vector3 target, const LookWeights& weights);

// The same for one bone: turns it by a part of the way, but at most by `largestDegrees`.
void TurnTowards(Transform& bone, Vector3 target, float part, float largestDegrees);
