#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

// Where a fielder throws the ball.
struct BallThrowInfo
{
    Vector3   targetPosition = Zero;
    ThrowType throwType      = ThrowType::kNone;
    float     flightTime     = 0;  // seconds
};
