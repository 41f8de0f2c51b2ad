#pragma once

#include "data/tables/ChallengeData.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Random.h"

#include <array>
#include <vector>

// Makes up the score card of an innings of which only the totals are told.
struct InningsStory
{
    int                runs = 0, wickets = 0, balls = 0;
    std::array<int, 2> inTheMiddle{ 0, 1 };  // places in the order; both before all who are yet to bat
    std::vector<int>   runsOfThese{};        // what those two have made, if that is told
};

struct ScoreCards
{
    std::vector<Match_Batsman_Stats> batsmen;
    std::vector<Match_Bowler_Stats>  bowlers;
    Match_Innings_Data               total;
    int                              bowlerId = 0;  // who has the over
};

// Elevens in batting order; the second one bowls. Five of it share the overs, and the best of them have the last ones.
ScoreCards MakeCards(const InningsStory& story, const std::vector<PlayerDetails>& batting,
                     const std::vector<PlayerDetails>& fielding, Random& random);

// Everybody is yet to bat.
std::vector<Match_Batsman_Stats> MakeBlankCard(const std::vector<PlayerDetails>& eleven);
