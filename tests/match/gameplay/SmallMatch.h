#pragma once

#include "engine/Random.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/Scoring.h"

// Eleven against eleven of the same skill; the ids of the second are above 100. The first two are in, 101 bowls.
inline MatchInfo MakeSmallMatch(PlayerDetails player = {})
{
    MatchSetup setup;
    for (player.ID = 1; player.ID <= 11; ++player.ID)
    {
        setup.userPlayerDetails.push_back(player);
        setup.opponentPlayerDetails.push_back(player);
        setup.opponentPlayerDetails.back().ID += 100;
    }
    Random    random;
    MatchInfo match = MakeMatch(setup, random);
    BringInBatsman(match, 0);
    BringInBatsman(match, 1);
    BringOnBowler(match, 0);
    return match;
}
