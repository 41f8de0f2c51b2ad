#pragma once

#include "match/gameplay/Stretch.h"

#include <functional>

class MatchInfo;
class Random;
struct BallScored;

// Overs that nobody plays. They are scored ball by ball like all others, so the book of such a match reads like any other.
class CSimulator
{
public:
    // Ends sooner when the innings does, or when rain stops play. GetStoppage tells what comes then.
    static void Simulate(MatchInfo& match, SimulationType type, Random& random,
                         const std::function<void(const BallScored&)>& onScored = {});

    static inline ForcedResult cheatType = ForcedResult::None;  // of every limited-overs chase from now on

    // One ball, with any batsman or bowler who has to come in for it.
    static void SimulateNextBall(MatchInfo& match, Random& random);

    // The next batsmen by the order, and the bowler that a captain would choose.
    static void SendInWhoIsMissing(MatchInfo& match, Random& random);
};
