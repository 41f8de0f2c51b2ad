#pragma once

#include "match/gameplay/BallOutcome.h"

class MatchInfo;
class Random;
struct Stretch;

// The outcome of a simulated ball. It depends on the bowler, the batsman, and how much the batting side is in a hurry. Over
// many matches, sides of equal strength score as in real matches of that length.
BallOutcome SimulateBall(const MatchInfo& match, Random& random);

// The next ball of a planned Stretch. It is subtracted from what is `left`. The last ball uses up the rest exactly; a last
// wicket or the winning runs come on that one.
BallOutcome TakeBallOfStretch(const MatchInfo& match, Stretch& left, Random& random);
