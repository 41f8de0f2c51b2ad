#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

#include <string_view>

struct Gathering;

// What a fielder does with a ball that reaches him. `luck` is a draw from 0 to 1.

// Catches at full stretch, and those that come fast, are dropped more often, and by poor fielders most of all.
bool GetIsHeld(const Gathering& gathering, int rating, float luck);

// Whether he throws it in or keeps it. `place` is where he stands. Online nobody throws from near without need.
bool GetIsThrown(Vector3 place, bool areRunning, bool isOnline, float luck);

struct ThrowAction
{
    std::string_view trigger;
    float            speed  = 1;  // of the clip
    bool             isFlat = true;
};
ThrowAction ChooseThrowAction(Vector3 place, float luck);

bool GetIsAtKeepersEnd(ThrowType type);
