#pragma once

#include "match/gameplay/Stretch.h"

#include <functional>

class MatchInfo;
class Random;
struct BallScored;

// Simulates overs without playing them. They are scored ball by ball like all others, so the match's records look the same.
class CSimulator
{
public:
    // Only the end of the innings ends it early. GetStoppage then tells what comes next.
    static void Simulate(MatchInfo& match, SimulationType type, Random& random,
                         const std::function<void(const BallScored&)>& onScored = {}, ForcedResult forced = ForcedResult::None);

    // Simulates one ball. A missing batsman or bowler comes in first.
    static void SimulateNextBall(MatchInfo& match, Random& random);

    // Brings in the next batsmen of the order, and the bowler that the computer's captain would choose.
    static void SendInWhoIsMissing(MatchInfo& match, Random& random);
};
