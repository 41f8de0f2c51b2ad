#pragma once

#include "engine/time/Tween.h"

#include <vector>

// Tweens for special movements of objects. Places are relative to the parent.

// Briefly changes the size and returns to it, like a spring, for example for a chosen card. `kick` is the first change.
Tween PunchScale(Transform& transform, Vector3 kick, float seconds, TweenOptions options = {});

// Shakes around its place, less and less, for example for a refused name.
Tween ShakePlace(Transform& transform, float strength, float seconds, TweenOptions options = {});

// Moves smoothly through all places, with constant speed unless the ease changes it.
Tween MoveAlong(Transform& transform, std::vector<Vector3> places, float seconds, TweenOptions options = {});
