#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

struct Gathering;

inline constexpr float ReturnSeconds = 1;  // from the take to the throw

// What a fielder makes of a ball that he could have. `randomiser` is his for this ball, from 0 to 1.

// Catches at full stretch, and those that come fast, are dropped more often, and by some more than by others.
bool GetIsHeld(const Gathering& gathering, int rating, float randomiser);

// Whether he throws it in or only keeps it. `place` is where he stands.
bool GetIsThrown(Vector3 place, bool areRunning, float randomiser);

bool GetIsAtKeepersEnd(ThrowType type);
