#pragma once

class MatchInfo;
class Random;

enum class SimulationType {
    SIMULATE_FIVE_OVERS,  // including the current over
    SIMULATE_FULL_INNINGS,
    SIMULATE_TEN_OVERS,
    SIMULATE_END_OF_SESSION,
    SIMULATE_END_OF_DAY,
    SIMULATE_FULL_INNINGS_TEST
};

// For testing a mode: how a simulated chase ends for the user.
enum class ForcedResult { None = -1, Lose, Win, Tie };

// The total of some simulated overs.
struct Stretch
{
    int runs    = 0;
    int balls   = 0;  // legal ones
    int wickets = 0;
};

// Uses the average rates for a match of that length. In a Test `edge` counts too: the batting side's rating minus the bowling
// side's.
Stretch PlanStretch(const MatchInfo& match, SimulationType type, int edge, ForcedResult forced, Random& random);
