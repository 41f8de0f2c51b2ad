#pragma once

#include "match/gameplay/BallOutcome.h"

class MatchInfo;
class Random;
struct Stretch;

// What a ball comes to that nobody plays: by who bowls it to whom, and by how much the batsmen are in a hurry. Over many
// matches sides of equal strength score as in real ones of that length.
BallOutcome SimulateBall(const MatchInfo& match, Random& random);

// The next ball of a planned stretch, taken off what is `left` of it. With its last ball the stretch is used up exactly; a last
// wicket or the winning runs come on that one.
BallOutcome TakeBallOfStretch(const MatchInfo& match, Stretch& left, Random& random);
