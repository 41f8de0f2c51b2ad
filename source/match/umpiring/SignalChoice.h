#pragma once

#include "match/umpiring/UmpireSignal.h"

#include <vector>

struct BallOutcome;

// What the umpire shows when the ball is dead, in this order.
std::vector<UmpireSignal> ChooseSignals(const BallOutcome& ball, bool isTest);
