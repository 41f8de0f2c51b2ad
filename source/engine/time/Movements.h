#pragma once

#include "engine/time/Tween.h"

#include <vector>

// Tweens of whole objects that don't go straight from one value to the next. Places are within the parent.

// Out of its size and back, like a struck spring: a card that was chosen. It begins towards the kick.
Tween PunchScale(Transform& transform, Vector3 kick, float seconds, TweenOptions options = {});

// Trembles about its place, ever less: a name that was refused.
Tween ShakePlace(Transform& transform, float strength, float seconds, TweenOptions options = {});

// A smooth way through all places, as fast in one part as in another unless the ease says otherwise.
Tween MoveAlong(Transform& transform, std::vector<Vector3> places, float seconds, TweenOptions options = {});
