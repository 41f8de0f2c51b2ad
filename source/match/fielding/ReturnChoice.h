#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

#include <string_view>

struct Gathering;

// What a fielder does with a ball that reaches him. `luck` is a random value from 0 to 1.

// Catches at full stretch and fast ones are dropped more often, most of all by poor fielders.
bool GetIsHeld(const Gathering& gathering, int rating, float luck);

// Whether the fielder throws the ball in or keeps it. `place` is where he stands. Online, fielders near the wicket throw only
// if they have to.
bool GetIsThrown(Vector3 place, bool areRunning, bool isOnline, float luck);

struct ThrowAction
{
    std::string_view trigger;
    float            speed  = 1;  // of the clip
    bool             isFlat = true;
};
ThrowAction ChooseThrowAction(Vector3 place, float luck);

bool GetIsAtKeepersEnd(ThrowType type);
