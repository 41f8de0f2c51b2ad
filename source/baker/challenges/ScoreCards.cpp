/*
 * Invents score cards that fit a given state of an innings. MakeCards first hands out the overs,
 * since the wickets need bowlers to go to, then divides runs and balls among the batsmen, settles
 * how they got out, and last charges the runs to the bowlers. The numbers vary with the skills and
 * the random draws, but Share makes the parts add up to the totals of the story. Batsmen who
 * haven't come in keep the blank rows of MakeBlankCard.
 */
#include "baker/challenges/ScoreCards.h"

#include "core/defines/MatchLaws.h"
#include "match/batting/BattingStatus.h"

#include <algorithm>
#include <numeric>

namespace
{
constexpr int RunsForAnExtra = 25;
constexpr int RunsForASix    = 28;

// Divides `total` into whole numbers in proportion to the weights. Their sum is exact.
std::vector<int> Share(int total, const std::vector<int>& weights)
{
    // At least 1, so that weights of zero alone give parts of zero instead of a division by zero.
    const int        sum = std::max(std::accumulate(weights.begin(), weights.end(), 0), 1);
    std::vector<int> parts;
    int              reached = 0, given = 0;
    for (const int weight : weights)
    {
        reached += weight;
        // Rounds the running total, not the single part, so no remainder is lost: 10 over three
        // equal weights gives 3, 3 and 4. A weight of 0 gets exactly 0.
        parts.push_back(total * reached / sum - given);
        given += parts.back();
    }
    return parts;
}

// Ranks wicketkeepers below players who don't bowl, so they are chosen last. MakeCards takes a
// rating above 0 as the sign of a real bowler.
int GetBowlingRating(const PlayerDetails& player)
{
    if (player.WicketkeeperPriority > 0)
        return -1;
    return player.BowlingHand == Defines::BowlerArm::kNone ? 0 : player.BowlingSkill + player.BowlingMovement;
}

// The best bowler is the last, because he bowls the last over.
std::vector<PlayerDetails> ChooseBowlers(std::vector<PlayerDetails> eleven, int count)
{
    std::ranges::stable_sort(eleven, {}, &GetBowlingRating);
    // Keeps the `count` highest ratings in rising order; the eleven must have at least that many
    // players.
    eleven.erase(eleven.begin(), eleven.end() - count);
    return eleven;
}

// Gives him only as many fours and sixes as are needed to score his runs from his balls.
void GiveBoundaries(Match_Batsman_Stats& row)
{
    row.sixes          = row.runsScored / RunsForASix;
    const auto getLeft = [&row] { return row.runsScored - 4 * row.fours - 6 * row.sixes; };
    row.fours          = std::max(getLeft(), 0) / 9;
    // Adds fours until the other runs fit into three quarters of the other balls. 50 runs off 30
    // balls start with 1 six and 4 fours and end with 7 fours, which leaves 16 runs for 22 balls.
    while (getLeft() > (row.ballsFaced - row.fours - row.sixes) * 3 / 4 && getLeft() >= 4)
        ++row.fours;
}

void GiveWicket(Match_Batsman_Stats& row, int number, const std::vector<PlayerDetails>& fielding, Match_Bowler_Stats& bowler)
{
    constexpr BattingStatus Ways[]{ BattingStatus::kCatchOut, BattingStatus::kBowled, BattingStatus::kCatchOut,
                                    BattingStatus::kLBW };
    const BattingStatus     way = Ways[static_cast<std::size_t>(number) % std::size(Ways)];
    row.batStatus               = static_cast<int>(way);
    row.bowledBy                = bowler.ID;
    ++bowler.wicketsTaken;
    // Looks for a catcher from the wicket's number onwards and passes over the bowler. An ID of 0
    // means nobody yet, so players need other IDs.
    for (std::size_t i = static_cast<std::size_t>(number); way == BattingStatus::kCatchOut && row.caughtBy == 0; ++i)
        if (const PlayerDetails& catcher = fielding[i % fielding.size()]; catcher.ID != bowler.ID)
            row.caughtBy = catcher.ID;
}

std::vector<Match_Bowler_Stats> ShareOvers(int balls, const std::vector<PlayerDetails>& bowlers)
{
    std::vector<Match_Bowler_Stats> rows;
    for (const PlayerDetails& bowler : bowlers)
        rows.push_back({ .ID = bowler.ID, .Name = bowler.Name });
    // The bowlers take turns, and the last over may be a part: 20 balls give 6, 6, 6 and 2.
    for (int over = 0; over * BallsPerOver < balls; ++over)
    {
        Match_Bowler_Stats& row = rows[static_cast<std::size_t>(over) % rows.size()];
        row.ballsBowled += std::min(balls - over * BallsPerOver, BallsPerOver);
        row.lastOverBowled = over + 1;
    }
    return rows;
}
}

std::vector<Match_Batsman_Stats> MakeBlankCard(const std::vector<PlayerDetails>& eleven)
{
    std::vector<Match_Batsman_Stats> rows;
    for (const PlayerDetails& player : eleven)
        rows.push_back({ .ID           = player.ID,
                         .Name         = player.Name,
                         .battingOrder = static_cast<int>(rows.size()),
                         .batStatus    = static_cast<int>(BattingStatus::kYetToBat) });
    return rows;
}

ScoreCards MakeCards(const InningsStory& story, const std::vector<PlayerDetails>& batting,
                     const std::vector<PlayerDetails>& fielding, Random& random)
{
    ScoreCards                 cards{ .batsmen = MakeBlankCard(batting) };
    std::vector<PlayerDetails> bowlers = ChooseBowlers(fielding, story.bowlers);

    // In unusual lengths also players bowl who never do, but none of them when the match is taken over.
    const auto current = bowlers.begin() + story.balls / BallsPerOver % story.bowlers;
    // Must come before ShareOvers, so that the overs follow the new order. If no real bowler is
    // found, the search stops at the last and best one.
    std::iter_swap(
        current, std::find_if(current, bowlers.end() - 1, [](const PlayerDetails& one) { return GetBowlingRating(one) > 0; }));
    cards.bowlers  = ShareOvers(story.balls, bowlers);
    cards.bowlerId = current->ID;

    Match_Innings_Data& total = cards.total;
    total                     = { .TotalRuns      = story.runs,
                                  .TeamWickets    = story.wickets,
                                  .TeamBallsFaced = story.balls,
                                  .Extras         = story.runs / RunsForAnExtra };

    // The batsmen so far, and their shares of the runs.
    std::vector<int> weights;
    int              told = 0;
    for (int place = 0; place < story.wickets + 2 && place < static_cast<int>(batting.size()); ++place)
    {
        const PlayerDetails& player = batting[static_cast<std::size_t>(place)];
        weights.push_back((player.BattingTechnique + player.BattingTiming) * random.Int(10, 100) / 10);
        for (std::size_t slot = 0; slot < story.runsOfThese.size(); ++slot)
            if (story.inTheMiddle[slot] == place && story.runsOfThese[slot] > 0)
            {
                told += story.runsOfThese[slot];
                // His runs are known, so Share must give him none; they are taken off the total
                // and put in below.
                weights.back() = 0;
            }
    }
    std::vector<int> runs = Share(story.runs - total.Extras - told, weights);
    for (std::size_t slot = 0; slot < story.runsOfThese.size(); ++slot)
        if (story.runsOfThese[slot] > 0)
            runs[static_cast<std::size_t>(story.inTheMiddle[slot])] = story.runsOfThese[slot];
    std::vector<int> patience;
    for (const int made : runs)
        patience.push_back(made + 3);
    const std::vector<int> balls = Share(story.balls, patience);

    const auto getHasBowled = [](const Match_Bowler_Stats& row) { return row.ballsBowled > 0; };
    const int  bowled       = static_cast<int>(std::ranges::count_if(cards.bowlers, getHasBowled));
    int        wicket       = 0;
    for (std::size_t place = 0; place < runs.size(); ++place)
    {
        Match_Batsman_Stats& row = cards.batsmen[place];
        row.runsScored           = runs[place];
        row.ballsFaced           = balls[place];
        GiveBoundaries(row);
        total.TotalFours += row.fours;
        total.TotalSixes += row.sixes;
        const auto slot = std::ranges::find(story.inTheMiddle, static_cast<int>(place));
        if (slot != story.inTheMiddle.end())
        {
            row.batStatus = static_cast<int>(slot == story.inTheMiddle.begin() ? BattingStatus::kOnStrikerEnd
                                                                               : BattingStatus::kOnNonStrikerEnd);
            continue;
        }
        // Only those who have bowled can take a wicket; they come first in the list. This counts
        // on Int leaving out its upper bound.
        GiveWicket(row, wicket, fielding, cards.bowlers[static_cast<std::size_t>(random.Int(0, bowled))]);
        // Spreads the wickets evenly below the total: 4 wickets in 137 runs fall at 27, 54, 82 and
        // 109.
        total.FallOfWicket.push_back(story.runs * ++wicket / (story.wickets + 1));
    }

    std::vector<int> costs;
    for (const Match_Bowler_Stats& row : cards.bowlers)
        costs.push_back(row.ballsBowled * random.Int(8, 13));
    const std::vector<int> given = Share(story.runs, costs);
    for (std::size_t i = 0; i < given.size(); ++i)
        cards.bowlers[i].runsGiven = given[i];
    // Comes last, because the runs given were matched to the rows by index. The current bowler
    // stays, since MakeMatchCards looks him up.
    std::erase_if(cards.bowlers, [&](const Match_Bowler_Stats& row) { return !getHasBowled(row) && row.ID != cards.bowlerId; });
    return cards;
}
