#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "online/ranked/RankedTiers.h"

#include <functional>

class Random;

struct DummyMatchResult
{
    RankedResult matchResult      = RankedResult::NO_RESULT;
    int          wicketDifference = 0;
    int          runDifference    = 0;
};

// Plays invented results in the ranked tiers, to see how fast players rise, and to invent players for a leaderboard. The
// results are in the log.
class PlayerProgressionSimulator : public Component
{
    REFLECTED(PlayerProgressionSimulator);

public:
    Listeners<> OnRankedUp, OnRankedDown;

    static DummyMatchResult GetDummyMPMatchResult(Random& random);

    void             SimulateProgression(Random& random);               // until the highest tier
    LeaderBoardStats SimulateProgression(int matches, Random& random);  // the results of this many matches
    int              GetDummyScore(Random& random);                     // the score of a player who has played for some time

protected:
    void OnStart() override { Simulate(); }

private:
    void Simulate();

    int m_StartPoints  = 0;
    int m_StartRank    = 0;
    int m_DummyPlayers = 10;  // number of players whose scores are logged
};
