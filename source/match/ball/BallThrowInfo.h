#pragma once

#include "match/ball/BallTypes.h"

// Where a fielder throws the ball.
struct BallThrowInfo
{
    ThrowType throwType  = ThrowType::kNone;
    float     flightTime = 0;  // seconds
};
