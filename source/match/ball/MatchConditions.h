#pragma once

#include "core/defines/PlayDefines.h"

struct BowlingEffort;

// Adds the pitch and the ball's wear of the match that is being played. Defined in Ball.cpp.
void AddMatchConditions(BowlingEffort& effort, Defines::BowlingDeliveryType type);
