/*
 * Works out the computer's next ball by weighted draws and trial flights. PlanBall draws a length,
 * a delivery and a line from one random stream, takes movement and speed straight from the
 * randomiser, then solves for the place across the pitch that brings the ball to its line.
 * MakeDelivery sets up the flight and FindAcross aims it twice to find that place; GetFairPlace
 * and AimAtOffStump use the same pair for other targets. The order of the draws is part of the
 * result: devices that share a randomiser agree only if they draw in the same order.
 */
#include "match/bowling/BowlingPlan.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/BallPlace.h"
#include "match/ball/Delivery.h"
#include "match/ball/DeliveryKind.h"
#include "match/ball/MatchConditions.h"
#include "match/ball/Stumps.h"
#include "match/batting/BattingGrid.h"
#include "match/batting/Crease.h"
#include "match/bowling/BowlerAbility.h"
#include "match/bowling/PitchGrid.h"
#include "match/bowling/PitchMarker.h"
#include "match/bowling/SpeedLine.h"
#include "match/gameplay/ReplayData.h"

#include <numeric>

REFLECT(BowlingPlan::Line)
{
    FIELD(from);
    FIELD(to);
    FIELD(weight);
    FIELD(inTests);
}

REFLECT(BowlingPlan::Ball)
{
    FIELD(type);
    FIELD(weight);
    FIELD(whenOld);
}

REFLECT(BowlingPlan)
{
    FIELD(type);
    FIELD(lengths);
    FIELD(lines);
    FIELD(balls);
}

namespace
{
constexpr int Bouncer = 7;  // the number of this length

constexpr float SlowestBar         = 0.25f;
constexpr float LeastAddedMovement = 0.1f;

// In metres
constexpr float BatsmanZ      = 8.8f;
constexpr float BouncerHeight = 1.25f, HeadHeight = 1.8f;  // metres, with some room for error
constexpr float FullerSteps = 0.3f;

// Draws by weight. None if all weights are 0.
template <class List, class GetWeight>
const typename List::value_type* DrawByWeight(const List& list, GetWeight getWeight, Random& random)
{
    int total = 0;
    for (const auto& item : list)
        total += getWeight(item);
    // The draw loses one weight after another until it falls below 0. With weights 2, 0 and 3 it
    // starts from 0 to 4: a 2 becomes 0, stays 0 at the second item, which can't be chosen, and
    // reaches -3 at the third. The result points into the list, so the list must outlive it.
    int draw = random.Int(0, total);
    for (const auto& item : list)
        if ((draw -= getWeight(item)) < 0)
            return &item;
    return nullptr;
}

float DrawLength(const BowlingPlan& plan, const BowlingSituation& situation, const GameDataReader& tables, Random& random)
{
    const bool  isSpinner = situation.type == Defines::BowlerType::kOffSpin || situation.type == Defines::BowlerType::kLegSpin;
    const auto& lengths   = isSpinner ? tables.m_BowlerGridsAndFields_Spin : tables.m_BowlerGridsAndFields_Fast;
    const auto  getWeight = [&](const BowlerGridBasedOnField& length) {
        // This comes before the look at the field. A field set for a bouncer then leaves every
        // weight at 0 when no more are allowed, and the second draw takes over.
        if (length.length == Bouncer && !situation.hasBouncer)
            return 0;
        // Lengths count from 1 and the array from 0. A number outside 1 to 7 throws here.
        const int liked = plan.lengths.at(static_cast<std::size_t>(length.length - 1));
        return situation.fieldLength == 0 ? liked : length.length == situation.fieldLength ? 1 : 0;
    };
    const auto* length = DrawByWeight(lengths, getWeight, random);
    // The field is set for a bouncer, but no more are allowed in this over.
    if (!length)
        length = DrawByWeight(lengths, [](const auto& each) { return each.length == Bouncer ? 0 : 1; }, random);
    if (!length || length->Grids.empty())
        return PitchMarker::StartPlace.y;

    // One of the length's cells, then up to half a cell either way, so that balls spread along the
    // whole cell. The place across is ignored here, because it follows from the line later.
    const int cell = length->Grids[static_cast<std::size_t>(random.Int(0, static_cast<int>(length->Grids.size())))];
    return PitchGrid.GetCenter(cell).y + PitchGrid.cell.y * random.Float(-0.5f, 0.5f);
}

// What moves to the other side, for quicks.
Defines::BowlingDeliveryType GetMirrored(Defines::BowlingDeliveryType type)
{
    using enum Defines::BowlingDeliveryType;
    switch (type)
    {
    case kOutSwinger: return kInSwinger;
    case kInSwinger: return kOutSwinger;
    case kLegCutter: return kOffCutter;
    case kOffCutter: return kLegCutter;
    default: return type;
    }
}

Defines::BowlingDeliveryType DrawDelivery(const BowlingPlan& plan, const BowlingSituation& situation, Random& random)
{
    const auto& known = situation.ability.deliveries;
    const auto* ball  = DrawByWeight(
        plan.balls,
        [&](const BowlingPlan::Ball& each) {
            const bool isKnown = std::ranges::find(known, each.type) != known.end();
            return !isKnown ? 0 : situation.isBallOld ? each.whenOld : each.weight;
        },
        random);
    // The bowler knows nothing that the plan gives a weight. His first delivery is used as it is,
    // without mirroring.
    if (!ball)
        return known.empty() ? Defines::BowlingDeliveryType::kStraight : known.front();
    // The plans are for right-arm bowlers to right-handers. What leaves those comes in to a left-hander.
    return situation.isLeftArm == (situation.striker == Defines::BatsmanHand::kLeftHand) ? ball->type : GetMirrored(ball->type);
}

// It is added to the least movement that the delivery has.
float ChooseMovement(Defines::BowlingDeliveryType type, const BowlingSituation& situation, float randomiser)
{
    const DeliveryKind& kind = GetDeliveryKind(type);
    const float         most = situation.ability.mostMovement;
    if (kind.isReversible)
    {
        // The range runs from left to right, but anything between -1 and 1 is pushed out to 1 in
        // size. With most at 3, a randomiser of 0.25 gives -1.5, while 0.4 gives -0.6, which
        // becomes -1.
        const float amount = Lerp(-most, most, randomiser);
        return std::copysign(std::max(std::abs(amount), 1.0f), amount);
    }
    // A direction of 0 makes the result 0. Otherwise, with most at 3, a randomiser of 0.5 gives 1
    // + 1.55 = 2.55, and 0.8 gives 3.42, which is cut to 3.
    const auto side = static_cast<float>(kind.direction * (situation.isLeftArm ? -1 : 1));
    return side * std::min(1 + Lerp(LeastAddedMovement, most, randomiser), most);
}

// Where the ball must pitch to reach the stumps on this line. The sideways movement doesn't depend on where the ball pitches
// across, so two tries are enough.
float FindAcross(Delivery& delivery, Vector3 releasePoint, float along, float line)
{
    const auto getLine = [&](float across) {
        delivery.Aim(releasePoint, { across, 0, along });
        return delivery.GetPlaceAt(StumpsZ).x;
    };
    // Two tries give a straight relation. If the ball arrives at -0.1 from 0 and at 1.3 from 1, a
    // line of 0.04 needs 0.14 / 1.4 = 0.1. The delivery is left aimed at 1, so a caller who wants
    // to follow the ball must aim it again.
    const float straight = getLine(0);
    return (line - straight) / (getLine(1) - straight);
}

// The pitching point isn't used here, as Aim sets it later. One delivery therefore serves for many
// tries while type, movement and speed stay the same.
Delivery MakeDelivery(const PlannedBall& ball, const BowlingSituation& situation, const GameDataReader& tables)
{
    BowlingEffort effort{ .speedBar  = ball.speedBar,
                          .movement  = GetReleasedMovement(ball.type, ball.movement),
                          .attribute = situation.attribute,
                          .isLeftArm = situation.isLeftArm };
    AddMatchConditions(effort, ball.type);
    return { tables.GetBowlerDeliveryConfiguration(situation.type, ball.type), effort };
}
}

Vector2 GetFairPlace(Vector2 usual, const BowlingSituation& situation, const GameDataReader& tables)
{
    constexpr float FairOnLeg = 0.09f;  // metres from the middle stump: no wide even if the batsman steps to the off side

    const float   leg    = GetLegSign(situation.striker);
    const Vector2 place  = glm::clamp(Vector2(usual.x * leg, usual.y), situation.ability.area.min, situation.ability.area.max);
    // From here on a positive value is on the leg side for either batsman, so the minimum over all
    // deliveries is the one furthest to the off side. The return turns it back.
    float         across = place.x * leg;
    for (const Defines::BowlingDeliveryType type : situation.ability.deliveries)
    {
        Delivery    delivery = MakeDelivery({ place, type, GetLeastMovement(type, situation.isLeftArm) }, situation, tables);
        const float furthest = FindAcross(delivery, situation.releasePoint, place.y, FairOnLeg * leg) * leg;
        // With 0.05 so far, a limit of 0.02 and a drift of 0.03, the place becomes -0.01.
        across               = std::min(across, furthest - situation.ability.drift);
    }
    return { std::clamp(across * leg, situation.ability.area.min.x, situation.ability.area.max.x), place.y };
}

// Type, movement, speed and length must be set before this call, because they shape the flight
// that is solved here.
void AimAtOffStump(PlannedBall& ball, const BowlingSituation& situation, const GameDataReader& tables)
{
    constexpr float OffStump = -0.08f;  // metres from the middle one
    const float     line     = situation.striker == Defines::BatsmanHand::kLeftHand ? -OffStump : OffStump;
    Delivery        delivery = MakeDelivery(ball, situation, tables);
    ball.pitchPoint.x        = FindAcross(delivery, situation.releasePoint, ball.pitchPoint.y, line);
}

PlannedBall PlanBall(const BowlingPlan& plan, const BowlingSituation& situation, const GameDataReader& tables, float randomiser)
{
    const AimingArea& area   = situation.ability.area;
    Random            random = MakeRoleStream(randomiser);

    PlannedBall ball;
    ball.pitchPoint.y = std::clamp(DrawLength(plan, situation, tables, random), area.min.y, area.max.y);
    ball.type         = DrawDelivery(plan, situation, random);
    ball.movement     = ChooseMovement(ball.type, situation, randomiser);
    // A randomiser of 1 would reach the no-ball mark, hence the cut. Movement uses the same
    // randomiser, so a ball that isn't reversible tends to move more when it is faster.
    ball.speedBar     = std::min(Lerp(SlowestBar, SpeedLine::NoBall, randomiser), SpeedLine::HighestFair);

    const auto  getWeight = [&](const BowlingPlan::Line& each) { return situation.isTest ? each.inTests : each.weight; };
    const auto* aim       = DrawByWeight(plan.lines, getWeight, random);
    const float legSide   = situation.striker == Defines::BatsmanHand::kLeftHand ? -1.0f : 1.0f;
    const float line      = aim ? random.Float(aim->from, aim->to) * legSide : 0;

    Delivery   delivery  = MakeDelivery(ball, situation, tables);
    // Besides returning the height, this fits the place across to the current length and aims the
    // delivery. It has to run again after a change of length.
    const auto getHeight = [&] {
        ball.pitchPoint.x =
            std::clamp(FindAcross(delivery, situation.releasePoint, ball.pitchPoint.y, line), area.min.x, area.max.x);
        delivery.Aim(situation.releasePoint, { ball.pitchPoint.x, 0, ball.pitchPoint.y });
        return delivery.GetPlaceAt(BatsmanZ).y;
    };
    // A ball over the batsman's head is a wide.
    const float highest = situation.hasBouncer ? HeadHeight : BouncerHeight;
    // The height must stay first in the condition: it runs even when the length is already the
    // fullest, or the ball would keep 0 across. The limit on the step makes the length meet the
    // maximum exactly, which ends the loop even if the ball is still too high.
    while (getHeight() >= highest && ball.pitchPoint.y < area.max.y)
        ball.pitchPoint.y = std::min(ball.pitchPoint.y + FullerSteps, area.max.y);
    return ball;
}
