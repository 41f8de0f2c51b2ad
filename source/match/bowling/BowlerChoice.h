#pragma once

#include <span>

class MatchInfo;
class Random;
struct BowlingAIInfo;

// The bowler that a captain chooses for the next over, as a place in the fielding eleven: never who bowled the last one, nor
// who has bowled all that he may. In limited overs the plans say how often whose turn it is, and the randomiser, from 0 to 1,
// decides; a Test has spells, which this begins and ends.
int ChooseNextBowler(MatchInfo& match, std::span<const BowlingAIInfo> plans, float randomiser, Random& random);

bool GetIsNewBallDue(const MatchInfo& match);  // only ever in a Test
