/*
 * Plans the total of some simulated overs from average rates and chance. PlanStretch first builds
 * an Outlook, with separate rules for Tests and for limited overs, and PlanByType hands it to the
 * planner for the wanted length. Unless a result is forced, a chase that would pass the target is
 * planned again to end just beyond it. At the end PlanStretch fits runs, wickets and balls to each
 * other and to what is left of the innings, so a planner may return figures that are out of range.
 */
#include "match/gameplay/Stretch.h"

#include "engine/Random.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

namespace
{
// By the overs of an innings: up to 9, up to 14, and so on to 50.
constexpr std::array fAvgRR{ 9.0f, 8.0f, 7.5f, 7.0f, 6.8f, 6.5f, 6.2f, 5.8f, 5.4f, 6.2f };
// Wickets in a whole innings, in the same rows as fAvgRR: 5 in 20 overs make 0.25 an over. Both
// tables need the same length, because one row number reads both.
constexpr std::array iAvgWicket{ 3, 4, 4, 5, 5, 6, 6, 7, 7, 7 };
constexpr float      fRRDecreasePerWkt  = 0.2f;
constexpr float      fRRDecreasePerRank = 0.1f;

// In a long innings wickets fall faster towards its end: multiplied by the overs bowled, divided by `divisor`.
struct WicketGrowth
{
    float afterOvers;
    float divisor;
};
// The latest overs come first, because the search takes the first row that fits. After 30 overs
// that is { 29, 15 }, which doubles the wickets.
constexpr WicketGrowth WicketGrowths[]{ { 44, 18 }, { 39, 17 }, { 29, 15 }, { 19, 13 }, { 9, 5 } };

// What is expected of the rest of the innings. Rates are for an over.
struct Outlook
{
    int   overs        = 0;  // of the whole innings
    float bowled       = 0;
    int   inHand       = 0;
    float runRate      = 0;
    float wicketRate   = 0;
    bool  isAllOutSure = false;  // in a Test, there is enough time to be all out

    float GetOversLeft() const { return static_cast<float>(overs) - bowled; }
    // Needs a wicket rate above zero. Both functions that fill an Outlook see to that.
    float GetOversToAllOut() const { return static_cast<float>(inHand) / wicketRate; }
};

int Whole(float number)
{
    return static_cast<int>(number);
}

// Runs are cut to whole ones and balls are rounded up: 2.1 overs are 12.6 balls and become 13. The
// slack keeps a tiny excess over a whole ball from adding another. There is at least one ball,
// even for no runs.
Stretch MakeStretch(float runs, float overs, int wickets)
{
    constexpr float RoundingSlack = 0.001f;  // sixths of an over are not exact
    return { Whole(runs), std::max(Whole(std::ceil(overs * BallsPerOver - RoundingSlack)), 1), wickets };
}

Outlook GetLimitedOversOutlook(const MatchInfo& match, Outlook outlook, Random& random)
{
    outlook.overs    = GetOversOfInnings(match, match.currentInningsIndex);
    // The row is the number of full fives, less one: 20 overs give row 3, thus 7.0 runs an over
    // and 5 wickets. Very short or long innings use the first or the last row.
    const auto  row  = static_cast<std::size_t>(std::clamp(outlook.overs / 5 - 1, 0, static_cast<int>(fAvgRR.size()) - 1));
    const auto  down = static_cast<float>(match.GetInnings().TeamWickets);
    const auto  all  = static_cast<float>(outlook.overs);
    const float base = fAvgRR[row] - fRRDecreasePerWkt * down - fRRDecreasePerRank;

    // After a fifth of the innings the side's own run rate counts as much as the average one.
    // Before that it rests on too few balls.
    const bool isUnderWay = outlook.bowled * 100 / all > 20;
    outlook.runRate       = random.Part() + 1 + (isUnderWay ? (match.getRunRateCurrentInnings() + base) / 2 : base);
    if (outlook.bowled > 14 && outlook.bowled < 40 && outlook.overs > 30)  // the middle overs
        outlook.runRate -= random.Part() + 1.5f;

    const float usual  = static_cast<float>(iAvgWicket[row]) / all;
    // The side's own wickets count only after ten overs, which also avoids a division by zero.
    // With 4 down after 20 of 50 overs, 0.2 and the usual 0.14 give 0.17 an over.
    outlook.wicketRate = outlook.bowled <= 10 ? usual : (down / outlook.bowled + usual) / 2;
    return outlook;
}

Outlook GetTestOutlook(const MatchInfo& match, Outlook outlook, int edge, Random& random)
{
    const int   day       = match.laws.overs;
    const float stay      = Defines::testDays * (day <= 30 ? 1.0f : day <= 60 ? 2.0f : 3.0f) / 3;  // overs, for the last man
    const float advantage = static_cast<float>(edge) * 4 * random.Part() / 100;

    float lasting = 0;
    // Each wicket in hand adds a random time, weighted by its number, so the early ones last
    // longest. Ten in hand have weights of 55 together, three only 6.
    for (int wicket = outlook.inHand; wicket > 0; --wicket)
        lasting += (stay + advantage) * random.Part() * static_cast<float>(wicket);

    const auto leftInMatch = static_cast<float>(match.laws.GetOversInAMatch() - match.getTotalOversBowled());
    const int  mostBalls   = match.GetInnings().TeamBallsFaced + GetBallsLeft(match);  // the last over may be incomplete
    outlook.isAllOutSure   = lasting < leftInMatch;
    // The innings ends when the side is all out or when the balls run out, whichever is first.
    // Rounding up keeps a last over that is incomplete: 100 balls count as 17 overs.
    outlook.overs          = std::min(Whole(outlook.bowled + lasting), (mostBalls + BallsPerOver - 1) / BallsPerOver);
    outlook.wicketRate     = Defines::MAX_FALL_OF_WICKETS / std::max(std::floor(outlook.bowled + lasting), 1.0f);
    outlook.runRate        = (day <= 30 ? 4.5f : day <= 60 ? 5.5f : 3.5f) + advantage * random.Part();
    return outlook;
}

// The runs that are missing to level the scores; none unless this is the chase.
std::optional<int> GetDeficit(const MatchInfo& match)
{
    // Level scores are not yet a win, so the callers add at least one run to this when the chase
    // is to succeed.
    return GetIsChase(match) ? std::optional(GetParScore(match) - match.GetInnings().TotalRuns) : std::nullopt;
}

// The side reaches its target with these runs.
Stretch MakeWinningStretch(const Outlook& outlook, int runs)
{
    // The overs follow from the runs, so the stretch stops at the winning hit: 21 runs at 7 an
    // over take 3 overs, or 18 balls.
    const float overs = static_cast<float>(runs) / outlook.runRate;
    return MakeStretch(static_cast<float>(runs), overs, Whole(outlook.wicketRate * overs));
}

Stretch PlanFiveOvers(const MatchInfo& match, const Outlook& outlook)
{
    const bool  isLast  = outlook.GetOversLeft() <= 5;
    // The current over counts as one of the five. After 3.5 overs the stretch goes on to the end
    // of the eighth, which is 4.5 overs.
    const float overs   = isLast ? outlook.GetOversLeft() : std::floor(outlook.bowled) + 5 - outlook.bowled;
    float       wickets = overs * outlook.wicketRate;
    const auto  growth = std::ranges::find_if(WicketGrowths, [&](WicketGrowth row) { return outlook.bowled > row.afterOvers; });
    // Only innings of more than 20 overs have this growth. The last five overs get it only after
    // the 44th, with a divisor of their own: 45 overs bowled multiply the wickets by 2.25.
    if (outlook.overs > 20 && isLast && growth == std::begin(WicketGrowths))
        wickets *= outlook.bowled / 20;
    else if (outlook.overs > 20 && !isLast && growth != std::end(WicketGrowths))
        wickets *= outlook.bowled / growth->divisor;

    const Stretch            stretch = MakeStretch(overs * outlook.runRate, overs, Whole(wickets));
    const std::optional<int> deficit = GetDeficit(match);
    // A stretch that would just level the scores is turned into a win too, by a single run.
    return deficit && stretch.runs >= *deficit ? MakeWinningStretch(outlook, *deficit + 1) : stretch;
}

Stretch PlanRestOfInnings(const Outlook& outlook)
{
    const int wickets = Whole(outlook.wicketRate * outlook.GetOversLeft());
    // The side bats through its overs unless the expected wickets use up those in hand. With 3 in
    // hand, 0.25 wickets an over and 16 overs left, 4 would fall, so the innings ends after 12
    // overs.
    if (outlook.isAllOutSure || wickets < outlook.inHand)
        return MakeStretch(outlook.runRate * outlook.GetOversLeft(), outlook.GetOversLeft(),
                           outlook.isAllOutSure ? outlook.inHand : wickets);
    return MakeStretch(outlook.runRate * outlook.GetOversToAllOut(), outlook.GetOversToAllOut(), outlook.inHand);
}

Stretch PlanFullInnings(const MatchInfo& match, const Outlook& outlook, ForcedResult forced)
{
    Stretch                  stretch = PlanRestOfInnings(outlook);
    const std::optional<int> deficit = GetDeficit(match);
    if (!deficit)
        return stretch;
    if (forced == ForcedResult::Tie)
        stretch.runs = *deficit;
    else if (forced != ForcedResult::None)
        stretch.runs = *deficit + ((forced == ForcedResult::Win) == match.GetIsUserBatting() ? 3 : -20);
    else if (stretch.runs >= *deficit)
        return MakeWinningStretch(outlook, *deficit + 2);
    return stretch;
}

Stretch PlanFullTestInnings(const MatchInfo& match, const Outlook& outlook, Random& random)
{
    const std::optional<int> deficit = GetDeficit(match);
    Stretch                  stretch = PlanRestOfInnings(outlook);
    // Unlike in PlanFullInnings, a stretch that exactly levels the scores stays as it is.
    if (deficit && stretch.runs > *deficit)
        stretch = MakeWinningStretch(outlook, *deficit + random.Int(1, 3));
    stretch.wickets = std::max(stretch.wickets, 1);
    return stretch;
}

// So many overs, including the current one, with a run rate that is changed by `swing`.
Stretch PlanOvers(const MatchInfo& match, Outlook outlook, int wanted, float swing, Random& random)
{
    outlook.runRate += swing;
    const bool  isLast = outlook.GetOversLeft() <= static_cast<float>(wanted);
    const float overs =
        isLast ? outlook.GetOversLeft() : std::floor(outlook.bowled) + static_cast<float>(wanted) - outlook.bowled;
    // At most one wicket falls for every ten whole overs, so 30 overs allow 3, even if the rate
    // for the innings so far and these overs gives more.
    const int wickets = std::min(Whole(overs) / 10, Whole((outlook.bowled + overs) * outlook.wicketRate));

    Stretch stretch = MakeStretch(overs * outlook.runRate, overs, wickets);
    if (outlook.isAllOutSure && isLast)
        stretch.wickets = outlook.inHand;
    else if (wickets >= outlook.inHand)
        stretch.runs = Whole(outlook.GetOversToAllOut() * outlook.runRate);

    const std::optional<int> deficit = GetDeficit(match);
    if (!deficit || stretch.runs <= *deficit)
        return stretch;
    stretch         = MakeWinningStretch(outlook, *deficit + random.Int(1, 5));
    // Counts wickets for all the overs left, not just for the shortened stretch. PlanStretch then
    // limits them, so that the winner keeps one.
    stretch.wickets = Whole(outlook.wicketRate * outlook.GetOversLeft());
    return stretch;
}

Stretch PlanByType(const MatchInfo& match, const Outlook& outlook, SimulationType type, ForcedResult forced, Random& random)
{
    // No over begins that would run past the break. Innings that ended in the middle of an over have put the two out of step.
    const auto getOversUntil = [&](int session) {
        // Counts from the start of the current over, because PlanOvers includes that over in its
        // number.
        const int  begunAt = match.getTotalBallsBowled() - match.GetInnings().TeamBallsFaced % BallsPerOver;
        const int  balls   = match.laws.GetOversInASession() * session * BallsPerOver - begunAt;
        const bool isLast  = session == Defines::testDays * Defines::testSessionsInADay;
        // With 100 balls until the break 16 overs fit, and the rest is left for the next session.
        // At the very end of the match nothing follows, so the incomplete over counts as a 17th.
        return (isLast ? balls + BallsPerOver - 1 : balls) / BallsPerOver;
    };
    switch (type)
    {
    case SimulationType::SIMULATE_FIVE_OVERS: return PlanFiveOvers(match, outlook);
    case SimulationType::SIMULATE_FULL_INNINGS: return PlanFullInnings(match, outlook, forced);
    case SimulationType::SIMULATE_FULL_INNINGS_TEST: return PlanFullTestInnings(match, outlook, random);
    case SimulationType::SIMULATE_TEN_OVERS: return PlanOvers(match, outlook, 10, random.Float(-1, 2), random);
    case SimulationType::SIMULATE_END_OF_SESSION:
        return PlanOvers(match, outlook, getOversUntil(match.sessionCount + 1), random.Float(-0.5f, 1.5f), random);
    case SimulationType::SIMULATE_END_OF_DAY: break;
    }
    // The number of sessions that are over by the end of this day. With three in a day, 4 finished
    // sessions lead to 6.
    const int evening = (match.sessionCount / Defines::testSessionsInADay + 1) * Defines::testSessionsInADay;
    Stretch   day     = PlanOvers(match, outlook, getOversUntil(evening), random.Float(-0.25f, 1), random);
    day.wickets       = std::max(day.wickets, 1);
    return day;
}
}

Stretch PlanStretch(const MatchInfo& match, SimulationType type, int edge, ForcedResult forced, Random& random)
{
    const InningsData& innings = match.GetInnings();
    Outlook            outlook{ .bowled = static_cast<float>(innings.TeamBallsFaced) / BallsPerOver,
                                .inHand = GetWicketsOfInnings(match) - innings.TeamWickets };
    outlook = match.laws.isTest ? GetTestOutlook(match, outlook, edge, random) : GetLimitedOversOutlook(match, outlook, random);

    Stretch                  stretch = PlanByType(match, outlook, type, forced, random);
    const std::optional<int> deficit = GetDeficit(match);
    // Judged by the runs before they are limited. The spared wicket also stands for one ball, the
    // one that brings the winning runs.
    const int                spared  = deficit && stretch.runs > *deficit ? 1 : 0;  // the winner keeps a wicket

    stretch.runs    = std::max(stretch.runs, 0);
    stretch.wickets = std::clamp(stretch.wickets, 0, outlook.inHand - spared);
    // The order matters: each wicket needs a ball of its own, but the innings may not have so
    // many, so the wickets are cut once more afterwards. A won chase with 4 wickets and only 3
    // balls left ends with 3 balls and 2 wickets.
    stretch.balls   = std::min(std::max(stretch.balls, stretch.wickets + spared), GetBallsLeft(match));
    stretch.wickets = std::min(stretch.wickets, stretch.balls - spared);
    return stretch;
}
