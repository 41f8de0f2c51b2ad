#include "match/bowling/BowlerChoice.h"
#include "data/tables/BowlingTables.h"
#include "tests/match/gameplay/SmallMatch.h"

#include <gtest/gtest.h>

using Defines::BowlingAIType;

TEST(BowlerChoices, OneBadOverDoesntBringOnAPartTimeBowlerAtTheDeath)
{
    MatchInfo match                   = MakeSmallMatch();
    match.laws.overs                  = 20;
    match.laws.maxOversPerBowler      = 4;
    match.GetInnings().TeamBallsFaced = 17 * BallsPerOver;

    std::vector<BowlerStats>& bowlers = match.GetBowlers(0);
    const auto                set     = [&](std::size_t place, BowlingAIType role, int skill, int overs) {
        bowlers[place].bowlingAIType = role;
        bowlers[place].bowlingSkill  = skill;
        bowlers[place].ballsBowled   = overs * BallsPerOver;
    };
    for (std::size_t place = 0; place < bowlers.size(); ++place)
        set(place, BowlingAIType::kNone, 0, 0);
    set(0, BowlingAIType::kFrontlineSeamer, 64, 1);  // has just bowled
    set(1, BowlingAIType::kFrontlineSeamer, 73, 3);  // the best: his last over is kept for the end
    set(2, BowlingAIType::kFrontlineSeamer, 66, 3);
    set(3, BowlingAIType::kPartTimeBowler, 37, 2);
    bowlers[2].lastOverBowled    = 16;
    bowlers[2].runsGivenInAnOver = 16;

    const BowlingAIInfo plan{
        .maxProgress = 100, .bowlerInfo = { { BowlingAIType::kFrontlineSeamer, 54 }, { BowlingAIType::kPartTimeBowler, 2 } }
    };
    Random random;
    EXPECT_EQ(ChooseNextBowler(match, std::span(&plan, 1), 0.5f, random), 2);
}
