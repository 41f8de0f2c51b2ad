/*
 * Keeps the figures behind an innings' graphs: partnerships, runs and wickets by over, and shots.
 * In play, setPartnerShipData and setManhattanData update them after each ball, and both need a
 * MatchInfo in which that ball is already scored. When the overs don't agree with the score book,
 * as after simulated play, FitToBook replaces all the figures with invented ones. These match the
 * book's totals, but not the real course of play.
 */
#include "match/statistics/InningsStatistics.h"

#include "engine/Random.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"

#include <numeric>

namespace
{
// The member pointer chooses the figure, so runs and wickets share this sum. An empty list gives
// 0.
template <class Records, class Record>
int SumOf(const Records& records, int Record::* figure)
{
    return std::accumulate(records.begin(), records.end(), 0,
                           [figure](int sum, const Record& one) { return sum + one.*figure; });
}

// The batsman who is earlier in the order is always the first, whichever way round the two are
// passed. Later balls find their half of the pair by this order. A first name that is empty marks
// a slot without a pair.
partnerShipData BeginPartnership(const BatsmanStats& one, const BatsmanStats& other)
{
    const BatsmanStats& first  = one.battingOrder < other.battingOrder ? one : other;
    const BatsmanStats& second = &first == &one ? other : one;
    return { .firstPlayerName   = first.name,
             .firstPlayerIndex  = first.battingOrder,
             .secondPlayerName  = second.name,
             .secondPlayerIndex = second.battingOrder };
}

// The totals are derived, so this must follow every change to the single figures.
void AddUp(partnerShipData& pair)
{
    pair.partnershipRuns  = pair.firstPlayerRuns + pair.secondPlayerRuns + pair.partnershipExtras;
    pair.partnershipBalls = pair.firstPlayerBalls + pair.secondPlayerBalls;
}

// Invents the overs of an innings: the runs are spread unevenly, and each wicket falls in the over in which the score passed
// its total.
std::vector<ManhattanData> MakeUpOvers(const InningsData& innings, Random& random)
{
    if (innings.TeamBallsFaced == 0 && innings.TotalRuns == 0)
        return {};
    // Runs without a legal ball, as from wides, still need one over to hold them.
    const int                  count = std::max(GetOverNo(innings.TeamBallsFaced), 1);
    std::vector<ManhattanData> overs;
    int                        runs = 0, wickets = 0;
    for (int over = 1; over <= count; ++over)
    {
        const int left     = innings.TotalRuns - runs;
        const int evenPart = left / (count - over + 1);
        // With 60 runs left for 10 overs the even part is 6, and the over gets something from 3 to
        // 11. It can't take more than is left, and the last over takes the rest, so the sum is
        // exact.
        overs.push_back({ over, 0, over == count ? left : std::min(left, random.Int(evenPart / 2, evenPart * 3 / 2 + 2)) });
        runs += overs.back().runsScored;
        for (; wickets < innings.TeamWickets &&
               (over == count || innings.FallOfWicket[static_cast<std::size_t>(wickets)] <= runs);
             ++wickets)
            ++overs.back().WicketsFallen;
    }
    return overs;
}

std::vector<WagonWheelData> MakeUpShots(const std::vector<BatsmanStats>& batsmen, Random& random)
{
    std::vector<WagonWheelData> shots;
    for (const BatsmanStats& batsman : batsmen)
        for (const int runs : distributeRuns(batsman.ballFaced, batsman.runScored))
        {
            shots.push_back(MakeUpShot(runs, random));
            // Numbers the shots from 1 through the whole innings, batsman after batsman. It isn't
            // the number of the delivery, since balls without runs have no shot.
            shots.back().ballNumber      = static_cast<int>(shots.size());
            shots.back().battingPlayerID = batsman.ID;
            shots.back().battingPosition = batsman.battingOrder;
        }
    return shots;
}

// Earlier pairs can't be found in MatchInfo. The two batsmen who are in share the runs since the last wicket.
void MakeUpPartnership(Partnerships& partnerships, const MatchInfo& match)
{
    const InningsData&  innings = match.GetInnings();
    const BatsmanStats* one     = match.GetCurrentBatsman(0);
    const BatsmanStats* other   = match.GetCurrentBatsman(1);
    const auto          slot    = static_cast<std::size_t>(innings.TeamWickets);
    if (!one || !other || !match.isBatsmanSelected || slot >= partnerships.size() ||
        !partnerships[slot].firstPlayerName.empty())
        return;

    const BatsmanStats& first  = one->battingOrder < other->battingOrder ? *one : *other;
    const BatsmanStats& second = &first == one ? *other : *one;
    const int           runs   = innings.TotalRuns - (slot == 0 ? 0 : std::max(innings.FallOfWicket[slot - 1], 0));
    partnerShipData&    pair = partnerships[slot] = BeginPartnership(first, second);
    // The later batsman is taken to have made all his runs in this stand, and the earlier one gets
    // what remains, up to his own score. If 40 runs were added and they have 15 and 60, they get
    // 15 and 25. Whatever is left counts as extras, which can't become negative this way.
    pair.secondPlayerRuns                         = std::min(second.runScored, runs);
    pair.secondPlayerBalls                        = second.ballFaced;
    pair.firstPlayerRuns                          = std::min(first.runScored, runs - pair.secondPlayerRuns);
    // His balls are shared out like his runs: 25 of 60 runs, made off 80 balls, give 33 balls.
    pair.firstPlayerBalls  = first.runScored > 0 ? first.ballFaced * pair.firstPlayerRuns / first.runScored : 0;
    pair.partnershipExtras = runs - pair.firstPlayerRuns - pair.secondPlayerRuns;
    AddUp(pair);
}
}

InningsStatistics InningsStatistics::Of(_Stats_Pref_Test_& document, int innings)
{
    _Stats_Pref_Test_& all = document;
    switch (innings)
    {
    case 0: return { all.PartnershipDataFirstInning, all.ManhattanDataFirstInning, all.WagonWheelDataFirstInning };
    case 1: return { all.PartnershipDataSecondInning, all.ManhattanDataSecondInning, all.WagonWheelDataSecondInning };
    case 2: return { all.PartnershipDataThirdInning, all.ManhattanDataThirdInning, all.WagonWheelDataThirdInning };
    // Every index other than 0 to 2 leads to the fourth innings.
    default: return { all.PartnershipDataFourthInning, all.ManhattanDataFourthInning, all.WagonWheelDataFourthInning };
    }
}

void InningsStatistics::Clear()
{
    partnerships = {};
    manhattan.clear();
    wagonWheel.clear();
}

void InningsStatistics::setPartnerShipData(const BallScored& ball)
{
    // A batsman who is out keeps his slot until the next one comes in.
    const BatsmanStats* one   = ball.match.GetCurrentBatsman(0);
    const BatsmanStats* other = ball.match.GetCurrentBatsman(1);
    // The wicket of this ball is already counted, but it belongs to the pair that it ended. When
    // the third wicket falls, TeamWickets is 3 and the slot is 2.
    const auto          slot  = static_cast<std::size_t>(ball.match.GetInnings().TeamWickets - (ball.dismissedId >= 0 ? 1 : 0));
    if (!one || !other || slot >= partnerships.size())
        return;

    partnerShipData& pair = partnerships[slot];
    if (pair.firstPlayerName.empty())
        pair = BeginPartnership(*one, *other);
    // The striker is found by his ID and then by his place in the order, so it doesn't matter
    // which of the two is batsman 0.
    const bool isFirst = (one->ID == ball.strikerId ? one : other)->battingOrder == pair.firstPlayerIndex;
    (isFirst ? pair.firstPlayerRuns : pair.secondPlayerRuns) += ball.runsOffBat;
    (isFirst ? pair.firstPlayerBalls : pair.secondPlayerBalls) += ball.outcome.isWideBall ? 0 : 1;
    pair.partnershipExtras += ball.runsInAll - ball.runsOffBat;
    AddUp(pair);
}

// The over of this ball gets everything that the earlier ones don't have. A wide that opens an over belongs to that over, as on
// the score bar.
void InningsStatistics::setManhattanData(const BallScored& ball)
{
    const InningsData& innings = ball.match.GetInnings();
    const int          over    = ball.over + 1;
    // Drops the entry of this over, and any later ones, to write it anew with each ball. Overs
    // that are missing get blank entries, and their runs then fall to this over. With 8 and 6 runs
    // in the first two overs and a total of 25, the third gets 11.
    manhattan.resize(static_cast<std::size_t>(over - 1));
    manhattan.push_back({ over, innings.TeamWickets - SumOf(manhattan, &ManhattanData::WicketsFallen),
                          innings.TotalRuns - SumOf(manhattan, &ManhattanData::runsScored) });
}

void InningsStatistics::FitToBook(const MatchInfo& match, int innings, Random& random)
{
    const InningsData& book = match.inningsData[static_cast<std::size_t>(innings)];
    // No side has batted in this innings, so nothing may remain from before.
    if (book.teamId_Batting < 0)
        return Clear();
    if (SumOf(manhattan, &ManhattanData::runsScored) == book.TotalRuns &&
        SumOf(manhattan, &ManhattanData::WicketsFallen) == book.TeamWickets &&
        static_cast<int>(manhattan.size()) >= GetOverNo(book.TeamBallsFaced))
        return;

    partnerships = {};
    manhattan    = MakeUpOvers(book, random);
    wagonWheel   = MakeUpShots(match.GetBatsmen(innings), random);
    // Only the current innings has two batsmen at the crease from whom a pair can be derived.
    if (innings == match.currentInningsIndex && !manhattan.empty())
        MakeUpPartnership(partnerships, match);
}

// Rounds up, so an over counts from its first ball: 6 balls give 1 and 7 give 2. No balls give 0.
int GetOverNo(int balls)
{
    return (balls + BallsPerOver - 1) / BallsPerOver;
}

WagonWheelData MakeUpShot(int runs, Random& random)
{
    // Like shots in play: only sixes fly far, and singles are stopped earlier than threes.
    struct Kind
    {
        int   runs;
        float nearestMetres, farthestMetres;
        float elevationDegrees;
        float speed;
    };
    // Must stay in the order of runs from 1 to 6, because the runs less one are the index. No runs
    // use the row of a single, and more than 6 that of a six.
    constexpr Kind Kinds[] = { { 1, 22, 55, 3, 28 }, { 2, 52, 66, 6, 33 }, { 3, 64, 72, 8, 35 },
                               { 4, 92, 92, 7, 42 }, { 5, 92, 92, 7, 42 }, { 6, 92, 92, 36, 40 } };

    const Kind&   kind      = Kinds[std::clamp(runs, 1, 6) - 1];
    // Any direction around the bat is equally possible; `along` is level and has length 1.
    const float   heading   = random.Float(0, 2 * Pi);
    const float   elevation = (kind.elevationDegrees + random.Float(-3, 3)) * Pi / 180;
    const Vector3 along(std::sin(heading), 0, std::cos(heading));
    const Vector3 contact(random.Float(-0.4f, 0.4f), random.Float(0.1f, 1), random.Float(8, 9.5f));
    return { .runsScored                 = runs,
             .isBoundary                 = runs > 3,
             .ballInitialPosition        = contact,
             .ballInitialVelocity        = (along * std::cos(elevation) + Vector3(0, std::sin(elevation), 0)) * kind.speed,
             .ballFilderInteractionPoint = contact + along * random.Float(kind.nearestMetres, kind.farthestMetres) };
}

// Splits a batsman's runs into scoring shots, the biggest first. 30 runs off 40 balls are slow: 2
// sixes, 2 fours, no three, 2 twos and 6 singles. 50 off 30 give 8 sixes and a two.
std::vector<int> distributeRuns(int balls, int runs)
{
    // For so many of the remaining runs, each kind of shot is added once: less often for slow scorers.
    struct Kind
    {
        int runs, slowly;
    };
    std::vector<int> shots;
    const bool       isSlow = runs < balls;
    for (const Kind kind : { Kind{ 6, 12 }, Kind{ 4, 8 }, Kind{ 3, 15 }, Kind{ 2, 4 }, Kind{ 1, 1 } })
    {
        // Singles come last and take one run each at either pace, so nothing remains and the shots
        // add up to the runs. Negative runs give no shots.
        const int count = std::max(runs, 0) / (isSlow ? kind.slowly : kind.runs);
        shots.insert(shots.end(), static_cast<std::size_t>(count), kind.runs);
        runs -= count * kind.runs;
    }
    return shots;
}
