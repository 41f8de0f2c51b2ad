#include "match/batting/ComputerShot.h"

#include "core/util/MathUtilities.h"
#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "match/ball/Delivery.h"
#include "match/batting/BattingGrid.h"
#include "match/batting/Crease.h"
#include "match/batting/UserShot.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

using Defines::ShotType;

namespace
{
// Uses the ball's random value as a percentage.
bool GetIsDrawn(float randomiser, float percent)
{
    return percent > 0 && static_cast<float>(MathUtilities::getRandomFromRange(randomiser, 0, 100)) <= percent;
}

std::vector<int> Intersect(const std::vector<int>& shots, const std::vector<int>& others)
{
    std::vector<int> both;
    std::ranges::copy_if(shots, std::back_inserter(both),
                         [&](int shot) { return std::ranges::find(others, shot) != others.end(); });
    return both;
}

// Shots into a gap if the field leaves one, else shots that don't go to a fielder, else all.
std::vector<int> AimAtGaps(GameDataReader& tables, const ShotPlan& plan, std::vector<int> shots, Random& random)
{
    std::vector<int> aimed;
    if (!plan.isTailender && tables.ShouldUseAngleBaseSmartAILogic(plan.family))
        aimed = Intersect(shots, tables.GetPossibleShots(plan.family));
    if (aimed.empty())
    {
        const auto open = tables.GetDirectionListToPlayShot(plan.family == ShotType::Loft, random);
        aimed           = Intersect(shots, tables.GetShotListBaseOnDirection(open, plan.family));
    }
    return aimed.empty() ? shots : aimed;
}

// Draws among equally near ones.
int ChooseNearest(const ShotGridInfo& grids, std::vector<int> shots, Vector2 ball, Random& random)
{
    random.Shuffle(std::span(shots));
    return *std::ranges::min_element(shots, {}, [&](int shot) { return glm::distance(GetPlaceOf(grids, shot), ball); });
}
}

CreaseStep ChooseStep(const GameDataReader& tables, Vector2 ball, float randomiser)
{
    constexpr int           ToOff = -1, ToLeg = -2;
    const int               cell  = BattingGrid.GetCell(ball);
    const std::vector<int>& steps = tables.GetAIPossibleShotList(cell, ShotType::MoveLeftRight);
    const auto              has   = [&](int step) { return std::ranges::find(steps, step) != steps.end(); };
    if (has(ToOff))
        return GetIsDrawn(randomiser, static_cast<float>(tables.GetMoveOffSideProbabilty())) ? CreaseStep::ToOff
                                                                                             : CreaseStep::None;
    return has(ToLeg) && GetIsDrawn(randomiser, static_cast<float>(tables.GetMoveLegSideProbabilty())) ? CreaseStep::ToLeg
                                                                                                       : CreaseStep::None;
}

int ChooseComputerShot(GameDataReader& tables, const ShotGridInfo& grids, const ShotPlan& plan, Vector2 ball, Random& random)
{
    const int leave = ChooseLeave(ball, plan.isBouncer);
    const int cell  = BattingGrid.GetCell(ball);
    if (cell == 0)
        return leave;
    const bool mayLeave = !plan.isInNets && !tables.GetAIPossibleShotList(cell, ShotType::Defence).empty();
    if (plan.family == ShotType::Push && mayLeave &&
        GetIsDrawn(plan.randomiser, tables.GetLeaveShotProbability(static_cast<int>(plan.battingCase))))
        return leave;

    const std::vector<int> shots = tables.GetShotIndices_BaseOnShotAndFootType(cell - 1, plan.family, GetFootOf(cell));
    if (shots.empty())
        return leave;
    if (plan.isInNets)
        return shots[static_cast<std::size_t>(random.Int(0, static_cast<int>(shots.size())))];
    return ChooseNearest(grids, plan.isRespected ? shots : AimAtGaps(tables, plan, shots, random), ball, random);
}

ShotTiming DrawTiming(const TimingShares& shares, const TimingShares& played, Random& random)
{
    // How far this kind of timing is below its share, once this shot counts too.
    const float  count = std::accumulate(played.begin(), played.end(), 1.0f);
    TimingShares missing;
    for (std::size_t i = 0; i < missing.size(); ++i)
        missing[i] = std::max(0.0f, shares[i] / 100 * count - played[i]);

    float left = random.Float(0, std::accumulate(missing.begin(), missing.end(), 0.0f));
    for (std::size_t i = 0; i < missing.size(); ++i)
    {
        if (missing[i] > 0 && left <= missing[i])
            return static_cast<ShotTiming>(i);
        left -= missing[i];
    }
    return ShotTiming::PERFECT;
}

bool GetIsWideSpin(const Delivery& delivery, Defines::BatsmanHand hand)
{
    constexpr float WidePitch = 0.42f;
    return delivery.style == BowlingStyle::Spin && delivery.pitchPoint.x * GetLegSign(hand) >= WidePitch;
}

bool GetPunishesWideSpin(PlayLevel level)
{
    return level >= PlayLevel::Hard;
}

TimingShares GetTimingShares(const TimingShares& usual, const TimingSituation& situation)
{
    constexpr TimingShares Punishing{ 0, 0, 100, 0, 0 }, Steadying{ 0, 40, 20, 40, 0 };
    constexpr float        LateInnings = 0.6f;
    constexpr int          ManyWickets = 5;

    const bool isCollapsing = !situation.isTest && situation.inningsPart >= LateInnings && situation.wickets > ManyWickets;
    if (situation.level <= PlayLevel::Easy && (isCollapsing || situation.battingCase > Defines::AIShotPickCase::Hard))
        return Steadying;
    return situation.isWideSpin && GetPunishesWideSpin(situation.level) ? Punishing : usual;
}

TimingShares AddTrouble(const TimingShares& shares, float trouble, const TroubleWeights& weights)
{
    const float  bad     = std::pow(trouble, weights.badTimings);
    const float  perfect = std::pow(trouble, weights.perfectTimings);
    TimingShares changed{ shares[0] * bad, shares[1], shares[2] * perfect, shares[3], shares[4] * bad };
    const float  sum = std::accumulate(changed.begin(), changed.end(), 0.0f);
    for (float& share : changed)
        share *= 100 / sum;
    return changed;
}

bool DrawWildSwing(ShotTiming timing, ShotType type, PlayLevel level, Random& random)
{
    constexpr float Chance = 0.05f;
    const bool      isBad  = timing == ShotTiming::EARLY || timing == ShotTiming::LATE;
    return isBad && (type != ShotType::Push || level <= PlayLevel::Easy) && random.Part() <= Chance;
}

float DrawTrigger(ShotTiming timing, const TimingMeter_ML& zones, const TimingMeterMod_ML* modifier, float halfSeconds,
                  Random& random)
{
    // The perfect zone lies on both sides of the best moment; each of the others lies on one side.
    const TimingMeterMod_ML  none;
    const TimingMeterMod_ML& mod     = modifier ? *modifier : none;
    const float              perfect = zones.Perfect * (1 + mod.Perfect) / 100;
    const float              early   = perfect + zones.EarlyPerfect * (1 + mod.EarlyPerfect) / 50;
    const float              late    = perfect + zones.LatePerfect * (1 + mod.LatePerfect) / 50;
    const auto               draw    = [&](float from, float to) { return random.Float(std::min(from, to), to) * halfSeconds; };
    switch (timing)
    {
    case ShotTiming::EARLY: return draw(early, 1);
    case ShotTiming::EARLY_PERFECT: return draw(perfect, early);
    case ShotTiming::PERFECT: return draw(-perfect, perfect);
    case ShotTiming::LATE_PERFECT: return -draw(perfect, late);
    case ShotTiming::LATE: return -draw(late, 1);
    }
    return 0;
}

float DrawTriggerInNets(float seconds, float technique, float bowler, bool isPerfectlyBowled, Random& random)
{
    constexpr float BowlersPart = 0.2f, Spoilt = 0.4f, Slip = 0.9f, Least = 0.01f, Most = 0.5f;

    const float off = random.Float(-seconds, seconds);
    if (isPerfectlyBowled)
        return off * random.Float(Spoilt, 1);
    const float control = technique - BowlersPart * bowler;
    if (control <= static_cast<float>(random.Int(0, 100)))
        return off * random.Float(0, (100 - control) / 100) * Slip;
    return off * random.Float(seconds * Least, seconds * Most);
}
