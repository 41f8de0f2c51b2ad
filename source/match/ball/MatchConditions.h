#pragma once

#include "core/defines/PlayDefines.h"

class MatchInfo;
struct BowlingEffort;

// Adds the pitch and the ball's wear of a match, or of the one that is being played. Null is for nets, where both are average.
// Defined in Ball.cpp.
void AddMatchConditions(BowlingEffort& effort, Defines::BowlingDeliveryType type, const MatchInfo* match);
void AddMatchConditions(BowlingEffort& effort, Defines::BowlingDeliveryType type);
