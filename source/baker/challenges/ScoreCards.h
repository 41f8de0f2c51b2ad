#pragma once

#include "data/tables/ChallengeData.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Random.h"

#include <array>
#include <vector>

// Invents the score card of an innings from its totals.
struct InningsStory
{
    int                runs = 0, wickets = 0, balls = 0;
    std::array<int, 2> inTheMiddle{ 0, 1 };  // by batting order; both before all who haven't batted
    std::vector<int>   runsOfThese{};        // the runs of those two, if they are given
    int                bowlers = 5;
};

struct ScoreCards
{
    std::vector<Match_Batsman_Stats> batsmen;
    std::vector<Match_Bowler_Stats>  bowlers;
    Match_Innings_Data               total;
    int                              bowlerId = 0;  // the current bowler
};

// Elevens are in batting order; the second one bowls: its best bowlers, and the best of them the last overs.
ScoreCards MakeCards(const InningsStory& story, const std::vector<PlayerDetails>& batting,
                     const std::vector<PlayerDetails>& fielding, Random& random);

// For an innings that hasn't begun.
std::vector<Match_Batsman_Stats> MakeBlankCard(const std::vector<PlayerDetails>& eleven);
