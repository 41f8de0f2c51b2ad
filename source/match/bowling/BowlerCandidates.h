#pragma once

#include <vector>

class MatchInfo;
class Random;

// One bowler that the captain may choose for the next over, named by the place in the fielding eleven.
struct BowlerCandidate
{
    enum class Refusal { None, BowledLastOver, HasNoOversLeft };

    int     place   = 0;
    Refusal refusal = Refusal::None;
};

// Everybody who can bowl, the best first, except the keeper.
std::vector<BowlerCandidate> GetBowlerCandidates(const MatchInfo& match);

// For the case that no bowler is allowed to bowl: a player who never does becomes an off-spinner for the rest of the match.
void AddOccasionalBowler(MatchInfo& match, Random& random);
// Makes sure that the captain has a choice. On all devices of an online match it adds the same player.
void EnsureBowlerToChoose(MatchInfo& match);
