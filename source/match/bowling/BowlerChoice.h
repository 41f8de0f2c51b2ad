#pragma once

#include <span>

class MatchInfo;
class Random;
struct BowlingAIInfo;

// The bowler that the computer's captain chooses for the next over, as a place in the fielding eleven. It is never the bowler
// of the last over, nor one who has bowled all his overs. In limited overs the plans give the weights of the roles for each
// part of the innings, and the randomiser, from 0 to 1, decides among them; in a Test bowlers have spells, which this function
// begins and ends.
int ChooseNextBowler(MatchInfo& match, std::span<const BowlingAIInfo> plans, float randomiser, Random& random);

bool GetIsNewBallDue(const MatchInfo& match);  // only ever in a Test
