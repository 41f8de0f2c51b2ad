#pragma once

#include <vector>

class MatchInfo;
class Random;

// The bowlers that the captain may choose for the next over, by his place in the fielding eleven.
struct BowlerCandidate
{
    enum class Refusal { None, BowledLastOver, HasNoOversLeft };

    int     place   = 0;
    Refusal refusal = Refusal::None;
};

// All who can bowl, the best first. Keepers keep.
std::vector<BowlerCandidate> GetBowlerCandidates(const MatchInfo& match);

// When none of them may bowl: somebody who never does becomes an off-spinner for the rest of the match.
void AddOccasionalBowler(MatchInfo& match, Random& random);
// Before a captain chooses. On all devices of an online match it comes to the same player.
void EnsureBowlerToChoose(MatchInfo& match);
