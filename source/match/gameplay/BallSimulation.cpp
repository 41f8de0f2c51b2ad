#include "match/gameplay/BallSimulation.h"

#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "match/ball/BallTrouble.h"
#include "match/ball/DeliveryKind.h"
#include "match/batting/Dismissals.h"
#include "match/bowling/BowlerAbility.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Stretch.h"

#include <span>

namespace
{
// What average sides do in an innings, by the number of overs; in a Test, by the overs in a day, because a match of short days
// has to end too. Values between two rows are interpolated.
struct Pace
{
    float overs;
    float runsPerBall;
    float wicketsPerBall;
};
constexpr Pace LimitedOvers[]{
    { 1, 1.9f, 0.10f }, { 5, 1.62f, 0.09f }, { 10, 1.45f, 0.068f }, { 20, 1.25f, 0.046f }, { 50, 0.88f, 0.0245f }
};
constexpr Pace Tests[]{ { 30, 0.79f, 0.033f }, { 60, 0.675f, 0.0185f }, { 90, 0.57f, 0.0134f } };

// How often a ball goes for so many runs off the bat, when batsmen are careful and when they are bold.
struct Scoring
{
    float                mean;
    std::array<float, 7> chances;
};
constexpr Scoring Careful{ 0.56f, { 0.69f, 0.195f, 0.045f, 0.01f, 0.055f, 0, 0.005f } };
constexpr Scoring Bold{ 1.395f, { 0.34f, 0.39f, 0.075f, 0.005f, 0.13f, 0, 0.06f } };

// The skill of an average batsman, from 0 to 1, and how much a better one gains.
constexpr float AverageBatsman = 0.72f;
constexpr float RunsForSkill   = 0.35f;
constexpr float SafetyForSkill = 1.9f;

constexpr float NoBalls      = 0.004f;
constexpr float LegByes      = 0.012f;
constexpr float Byes         = 0.004f;
constexpr float WidesInTests = 0.006f;
constexpr float Wides        = 0.03f;
constexpr float RunsOffAWide = 0.1f;  // of the wides

struct Chance
{
    float         part;
    BattingStatus how;
};
constexpr Chance WaysToGetOut[]{
    { 0.48f, BattingStatus::kCatchOut }, { 0.14f, BattingStatus::kOutEdge }, { 0.19f, BattingStatus::kBowled },
    { 0.11f, BattingStatus::kLBW },      { 0.05f, BattingStatus::kRunOut },  { 0.03f, BattingStatus::kCaughtAndBowled },
};
constexpr float StumpingsOfSpinners = 0.06f;

Pace GetPace(std::span<const Pace> rows, float overs)
{
    const Pace* above = &rows.front();
    while (above != &rows.back() && above->overs < overs)
        ++above;
    const Pace& below = above == &rows.front() ? *above : above[-1];
    const float part  = above == &below ? 0 : std::clamp((overs - below.overs) / (above->overs - below.overs), 0.0f, 1.0f);
    return { overs, std::lerp(below.runsPerBall, above->runsPerBall, part),
             std::lerp(below.wicketsPerBall, above->wicketsPerBall, part) };
}

// Above 1 the batsmen take risks: with wickets in hand at the end of an innings, and when they fall behind in a chase.
float GetHurry(const MatchInfo& match, const Pace& pace)
{
    const InningsData& innings   = match.GetInnings();
    const auto         ballsLeft = static_cast<float>(std::max(GetBallsLeft(match), 1));
    if (GetIsChase(match))
    {
        const float needed = static_cast<float>(GetNeededRuns(match)) / ballsLeft;
        // If a Test can't be won any more, the side plays for a draw.
        if (match.laws.isTest && needed > 2 * pace.runsPerBall)
            return 0.7f;
        return std::clamp(needed / pace.runsPerBall, 0.85f, 1.6f);
    }
    if (match.laws.isTest)
        return 1;

    const int   wickets     = GetWicketsOfInnings(match);
    const float inHand      = static_cast<float>(wickets - innings.TeamWickets) / static_cast<float>(wickets);
    const float stillToCome = ballsLeft / (pace.overs * BallsPerOver);
    return std::clamp(std::pow(inHand / stillToCome, 0.3f), 0.8f, 1.5f);
}

// Of the bowler's stock ball: the first in his list that moves.
float GetUsualTrouble(const MatchInfo& match)
{
    constexpr float OftenMoved = 0.9f;  // of the most that he can

    const BowlerAbility ability = GetComputersAbility(*match.GetCurrentBowler());
    const auto          stock   = std::ranges::find_if(
        ability.deliveries, [](Defines::BowlingDeliveryType type) { return GetDeliveryKind(type).direction != 0; });
    if (stock == ability.deliveries.end())
        return 1;
    return GetTrouble(match, *stock, GetReleasedMovement(*stock, OftenMoved * ability.mostMovement),
                      GameDataReader::Instance().m_GamePlayParams->trouble.speed.usual);
}

// How long a batsman stays in, compared with an average one.
float GetStay(const BatsmanStats& batsman)
{
    return std::exp(SafetyForSkill * (batsman.GetSkill() - AverageBatsman));
}

float GetStayOfNext(const MatchInfo& match, int wickets)
{
    const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
    const BattingOrder&              order   = match.GetBattingOrder(match.currentInningsIndex);
    const auto                       first   = static_cast<std::size_t>(match.currentBattingOrderIndex);
    float                            stay    = 0;
    for (std::size_t i = first; i < std::min(first + static_cast<std::size_t>(wickets), order.size()); ++i)
        stay += GetStay(batsmen[static_cast<std::size_t>(order[i])]);
    return stay;
}

int DrawRuns(float mean, Random& random)
{
    const float boldness = std::clamp((mean - Careful.mean) / (Bold.mean - Careful.mean), -0.6f, 1.9f);
    float       draw     = random.Part();
    for (std::size_t runs = Careful.chances.size() - 1; runs > 0; --runs)
        if ((draw -= std::max(std::lerp(Careful.chances[runs], Bold.chances[runs], boldness), 0.0f)) < 0)
            return static_cast<int>(runs);
    return 0;
}

int DrawFielder(const MatchInfo& match, Random& random)
{
    const std::vector<PlayerDetails>& eleven = match.GetFieldingEleven(match.currentInningsIndex);
    const PlayerDetails& fielder             = eleven[static_cast<std::size_t>(random.Int(0, static_cast<int>(eleven.size())))];
    const PlayerDetails* keeper              = match.GetKeeper();
    return fielder.ID == match.GetCurrentBowler()->ID && keeper ? keeper->ID : fielder.ID;
}

BattingStatus DrawDismissal(const BowlerStats& bowler, Random& random)
{
    if (bowler.GetIsSpinner() && random.Part() < StumpingsOfSpinners)
        return BattingStatus::kStumped;
    float draw = random.Part();
    for (const Chance& chance : WaysToGetOut)
        if ((draw -= chance.part) < 0)
            return chance.how;
    return BattingStatus::kBowled;
}

void GetOut(BallOutcome& ball, const MatchInfo& match, Random& random)
{
    const BattingStatus how = DrawDismissal(*match.GetCurrentBowler(), random);
    if (!GetIsOutPossible(how, ball.isWideBall, ball.isNoBall || match.isFreehit))
        return;

    const PlayerDetails* keeper = match.GetKeeper();
    ball.outEvent               = how;
    ball.isHit                  = how != BattingStatus::kBowled && how != BattingStatus::kLBW && how != BattingStatus::kStumped;
    ball.stumpedBy              = keeper ? keeper->ID : 0;
    ball.caughtBy               = how == BattingStatus::kOutEdge ? ball.stumpedBy : DrawFielder(match, random);
    if (how == BattingStatus::kRunOut)
    {
        ball.runs       = random.Int(0, 2);
        ball.hasCrossed = random.Int(0, 2) == 1;
        ball.runOutBy   = std::exchange(ball.caughtBy, 0);
        ball.runOutId   = (random.Int(0, 2) == 0 ? match.GetStriker() : match.GetNonStriker())->ID;
    }
}
}

BallOutcome SimulateBall(const MatchInfo& match, Random& random)
{
    const BatsmanStats& striker = *match.GetStriker();
    const auto          overs =
        static_cast<float>(match.laws.isTest ? match.laws.overs : GetOversOfInnings(match, match.currentInningsIndex));
    const Pace  pace    = GetPace(match.laws.isTest ? std::span<const Pace>(Tests) : LimitedOvers, overs);
    const float hurry   = GetHurry(match, pace);
    const float batting = striker.GetSkill() - AverageBatsman;
    const float trouble = GetUsualTrouble(match);
    const auto& weights = GameDataReader::Instance().m_GamePlayParams->trouble;

    BallOutcome ball;
    const float kind  = random.Part();
    const float wides = match.laws.isTest ? WidesInTests : Wides;
    ball.isWideBall   = kind < wides;
    ball.isNoBall     = !ball.isWideBall && kind < wides + NoBalls;
    if (ball.isWideBall)
    {
        ball.isBye = random.Part() < RunsOffAWide;
        ball.runs  = ball.isBye ? 1 : 0;
        return ball;
    }

    if (random.Part() < pace.wicketsPerBall * std::pow(hurry, 1.6f) * std::pow(trouble, weights.wickets) / GetStay(striker))
        GetOut(ball, match, random);
    if (ball.outEvent != BattingStatus::kNone)
        return ball;

    const float missed = random.Part();
    ball.isLegBye      = missed < LegByes;
    ball.isBye         = !ball.isLegBye && missed < LegByes + Byes;
    ball.isHit         = !ball.isLegBye && !ball.isBye;
    const float mean   = pace.runsPerBall * hurry * (1 + RunsForSkill * batting) * std::pow(trouble, weights.runs);
    ball.runs          = ball.isHit ? DrawRuns(mean, random) : 1;
    return ball;
}

BallOutcome TakeBallOfStretch(const MatchInfo& match, Stretch& left, Random& random)
{
    constexpr int MostRuns = 6;

    const InningsData& innings  = match.GetInnings();
    const bool         isLast   = left.balls == 1;
    const int          winning  = GetIsChase(match) ? std::max(innings.TotalRuns + left.runs - GetParScore(match), 0) : 0;
    const bool         isAllOut = innings.TeamWickets + left.wickets >= GetWicketsOfInnings(match);
    const int          runs     = left.runs - (isLast ? 0 : winning);  // runs that may be scored on this ball
    const int          scoring  = left.balls - left.wickets - (isLast || winning == 0 ? 0 : 1);  // balls that are left for them

    // Runs that don't fit into the remaining balls are made up by wides.
    const int beforeLast = left.runs - winning;
    if (beforeLast > 0 && (runs > MostRuns * scoring || random.Part() < (match.laws.isTest ? WidesInTests : Wides)))
    {
        --left.runs;
        return { .isWideBall = true };
    }

    const int   wickets = left.wickets - (isAllOut && !isLast ? 1 : 0);
    const float batting = match.GetStriker()->GetSkill() - AverageBatsman;
    // If the side will be all out, better batsmen get more of the balls. Otherwise the last pair would bat longest.
    const float others = isAllOut ? GetStayOfNext(match, wickets) : static_cast<float>(wickets);
    const float risk   = others / GetStay(*match.GetStriker()) / static_cast<float>(wickets + scoring);
    --left.balls;

    BallOutcome ball;
    if (wickets > 0 && (scoring == 0 || random.Part() < risk))
    {
        --left.wickets;
        while (ball.outEvent == BattingStatus::kNone)  // on a free hit, draws again until it is a run-out
            GetOut(ball, match, random);
        ball.runs = 0;
        return ball;
    }

    const float mean = static_cast<float>(runs) / static_cast<float>(scoring) * (1 + RunsForSkill * batting);
    ball.runs        = std::clamp(DrawRuns(mean, random), std::max(runs - MostRuns * (scoring - 1), 0), runs);
    ball.isLegBye    = ball.runs == 1 && random.Part() < LegByes + Byes;
    ball.isHit       = !ball.isLegBye;
    ball.isBoundary  = ball.runs == 4 || ball.runs == MostRuns;
    left.runs -= ball.runs;
    return ball;
}
