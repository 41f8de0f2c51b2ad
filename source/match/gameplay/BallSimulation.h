#pragma once

#include "match/gameplay/BallOutcome.h"

class MatchInfo;
class Random;

// What a ball comes to that nobody plays: by who bowls it to whom, and by how much the batsmen are in a hurry. Over many
// matches sides of equal strength score as in real ones of that length.
BallOutcome SimulateBall(const MatchInfo& match, Random& random);
