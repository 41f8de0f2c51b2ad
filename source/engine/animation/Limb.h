#pragma once

#include "engine/Math.h"

class Transform;

// Bends an arm or a leg so that its end comes to a place, as near as its bones are long. Elbow or knee keep the side to which
// they point, and the end its rotation. Call it after every new pose, from Animator::onPosed.
void BendLimb(Transform& upper, Transform& lower, Transform& end, Vector3 target);
