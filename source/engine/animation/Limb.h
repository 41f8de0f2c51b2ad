#pragma once

#include "engine/Math.h"

class Transform;

// Bends an arm or leg so that its end reaches the target, or comes as near as possible. Elbow or knee keep pointing to the same
// side, and the end keeps its rotation. Call it after every new pose, from Animator::onPosed.
void BendLimb(Transform& upper, Transform& lower, Transform& end, Vector3 target);
