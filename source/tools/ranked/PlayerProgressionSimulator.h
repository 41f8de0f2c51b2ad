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

// Plays made-up results against the ranked tiers, to see how fast somebody climbs and to invent players for a leaderboard. The log has
// the figures.
class PlayerProgressionSimulator : public Component
{
    REFLECTED(PlayerProgressionSimulator);

public:
    Listeners<> OnRankedUp, OnRankedDown;

    static DummyMatchResult GetDummyMPMatchResult(Random& random);

    void             SimulateProgression(Random& random);               // until the top is reached
    LeaderBoardStats SimulateProgression(int matches, Random& random);  // figures of so many matches
    int              GetDummyScore(Random& random);                     // of a player who has played for some time

protected:
    void OnStart() override { Simulate(); }

private:
    void Simulate();

    int m_StartPoints  = 0;
    int m_StartRank    = 0;
    int m_DummyPlayers = 10;  // whose scores are logged
};
