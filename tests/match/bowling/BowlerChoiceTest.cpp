/*
 * Checks who gets the ball with three overs of a 20-over innings left. MakeLastOvers has to come
 * first, since it clears the role, skill and overs of every bowler; SetBowler then fills the first
 * four places, and ChooseNextBowler must answer with a place in that list. What counts is each
 * man's role and how many of his four overs remain, not skill alone.
 */
#include "match/bowling/BowlerChoice.h"
#include "data/tables/BowlingTables.h"
#include "tests/match/gameplay/SmallMatch.h"

#include <gtest/gtest.h>

using Defines::BowlingAIType;

namespace
{
const BowlingAIInfo Plan{ .maxProgress = 100,
                          .bowlerInfo  = { { BowlingAIType::kFrontlineSeamer, 54 }, { BowlingAIType::kPartTimeBowler, 2 } } };

void SetBowler(MatchInfo& match, std::size_t place, BowlingAIType role, int skill, int overs)
{
    BowlerStats& bowler  = match.GetBowlers(0)[place];
    bowler.bowlingAIType = role;
    bowler.bowlingSkill  = skill;
    bowler.ballsBowled   = overs * BallsPerOver;
}

// Three overs are left, and the first bowler has just bowled.
MatchInfo MakeLastOvers()
{
    MatchInfo match                   = MakeSmallMatch();
    match.laws.overs                  = 20;
    match.laws.maxOversPerBowler      = 4;
    match.GetInnings().TeamBallsFaced = 17 * BallsPerOver;
    for (std::size_t place = 0; place < match.GetBowlers(0).size(); ++place)
        SetBowler(match, place, BowlingAIType::kNone, 0, 0);
    return match;
}
}

TEST(BowlerChoices, OneBadOverDoesntBringOnAPartTimeBowlerAtTheDeath)
{
    MatchInfo match = MakeLastOvers();
    SetBowler(match, 0, BowlingAIType::kFrontlineSeamer, 64, 1);
    SetBowler(match, 1, BowlingAIType::kFrontlineSeamer, 73, 3);  // the best: his last over is kept for the end
    SetBowler(match, 2, BowlingAIType::kFrontlineSeamer, 66, 3);
    SetBowler(match, 3, BowlingAIType::kPartTimeBowler, 37, 2);
    // His one over for 16 runs must not outweigh his role: with 3 of 4 overs bowled he can still
    // take this one.
    match.GetBowlers(0)[2].lastOverBowled    = 16;
    match.GetBowlers(0)[2].runsGivenInAnOver = 16;

    Random random;
    EXPECT_EQ(ChooseNextBowler(match, std::span(&Plan, 1), 0.5f, random), 2);
}

TEST(BowlerChoices, FrontlineBowlersShareTheLastOvers)
{
    MatchInfo match = MakeLastOvers();
    SetBowler(match, 0, BowlingAIType::kFrontlineSeamer, 90, 4);
    SetBowler(match, 1, BowlingAIType::kFrontlineSeamer, 66, 2);  // bowls from his end, and the next between his two overs
    SetBowler(match, 2, BowlingAIType::kFrontlineSeamer, 73, 3);
    SetBowler(match, 3, BowlingAIType::kPartTimeBowler, 37, 0);

    Random random;
    // Places 1 and 2 have 2 + 1 = 3 overs left, just what remains. If place 2 began, both overs of
    // place 1 would follow one another.
    EXPECT_EQ(ChooseNextBowler(match, std::span(&Plan, 1), 0.5f, random), 1);
}
