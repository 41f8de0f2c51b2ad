#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

struct Gathering;

// What batsmen reckon with between the take and the throw. Mostly it takes longer, or nobody would ever run.
inline constexpr float ReturnSeconds = 0.7f;

// What a fielder makes of a ball that he could have. `randomiser` is his for this ball, from 0 to 1.

// Catches at full stretch, and those that come fast, are dropped more often, and by some more than by others.
bool GetIsHeld(const Gathering& gathering, int rating, float randomiser);

// Whether he throws it in or only keeps it. `place` is where he stands.
bool GetIsThrown(Vector3 place, bool areRunning, float randomiser);

// Where he really throws: from far away he rather trusts the hands behind the stumps, if there are any. `aim` is his luck, from 0
// to 1.
ThrowType GetThrowWithinReach(ThrowType wanted, Vector3 place, int rating, float aim);

bool GetIsAtKeepersEnd(ThrowType type);
