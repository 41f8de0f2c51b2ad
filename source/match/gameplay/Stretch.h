#pragma once

class MatchInfo;
class Random;

enum class SimulationType {
    SIMULATE_FIVE_OVERS,  // with the one that is on
    SIMULATE_FULL_INNINGS,
    SIMULATE_TEN_OVERS,
    SIMULATE_END_OF_SESSION,
    SIMULATE_END_OF_DAY,
    SIMULATE_FULL_INNINGS_TEST
};

// For testing a mode: how a simulated chase ends for the user.
enum class ForcedResult { None = -1, Lose, Win, Tie };

// What some unplayed overs come to.
struct Stretch
{
    int runs    = 0;
    int balls   = 0;  // legal ones
    int wickets = 0;
};

// From the usual rates of a match of that length; in a Test from `edge`, the batting side's rating less the bowling side's.
Stretch PlanStretch(const MatchInfo& match, SimulationType type, int edge, ForcedResult forced, Random& random);
