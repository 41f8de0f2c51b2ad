#pragma once

#include "engine/Math.h"

class Transform;

// Bends a bone, which looks forward at rest, towards a place: by a part of the way, and never further than the neck
// allows. Call it after every new pose, from Animator::onPosed; a body, a neck and a head share the way.
void TurnTowards(Transform& bone, Vector3 target, float part, float largestDegrees);
