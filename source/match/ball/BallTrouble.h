#pragma once

#include "core/defines/PlayDefines.h"

class MatchInfo;
struct BowlingEffort;
struct DeliveryKind;
struct TroubleWeights;

// How much the pitch and the age of the ball help a delivery to move: 1 for a new ball on an average pitch.
float GetHelp(const BowlingEffort& effort, const DeliveryKind& kind);

// How hard a ball is to play for the computer's batsmen, wherever it pitches: 1 for a usual one, more for a better one.
float GetTrouble(const TroubleWeights& weights, const DeliveryKind& kind, const BowlingEffort& effort, bool isTest = false);

// The same for a ball of the match's current bowler. `movement` is as the ball is released: see GetReleasedMovement.
float GetTrouble(const MatchInfo& match, Defines::BowlingDeliveryType type, float movement, float speedBar);
