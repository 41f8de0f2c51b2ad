/*
 * Sorts places into named bands by comparing them with fixed limits; no state is kept.
 */
#include "match/ball/BallPlace.h"

#include <cmath>

namespace
{
constexpr float YorkerFrom = 8, FullerFrom = 5, GoodFrom = 3;  // along the pitch

constexpr float StraightUpTo = 0.25f, WideFrom = 0.6f, ReachableUpTo = 1.7f;  // from the middle stump

constexpr float PadsPlace = 0.78375f, Waist = 1.30625f, Chest = 1.5675f, Head = 1.881f;  // the top of each
}

BallLengthCategory GetBallLength(float pitchPointZ)
{
    using enum BallLengthCategory;
    // The limits are tested from the largest down and belong to the upper band: 5 is Fuller, 4.9
    // is Good, and everything below 3 is Short.
    return pitchPointZ >= YorkerFrom ? Yorker : pitchPointZ >= FullerFrom ? Fuller : pitchPointZ >= GoodFrom ? Good : Short;
}

BallLineCategory GetBallLine(float x, Defines::BatsmanHand hand)
{
    using enum BallLineCategory;
    const float away = std::abs(x);
    if (away <= StraightUpTo)
        return Straight;
    if (away > ReachableUpTo)
        return None;

    // Positive x is the leg side unless the batsman is left-handed: 0.4 is LegSide for a
    // right-hander, OffSide for a left-hander.
    const bool isOnLegSide = (x > 0) == (hand != Defines::BatsmanHand::kLeftHand);
    if (away <= WideFrom)
        return isOnLegSide ? LegSide : OffSide;
    return isOnLegSide ? ExtremeLegSide : ExtremeOffSide;
}

BallHeightAtBatsman GetBallHeight(float y)
{
    using enum BallHeightAtBatsman;
    return y < 0            ? None
           : y <= PadsPlace ? UptoPad
           : y <= Waist     ? BetweenKneeAndWaist
           : y <= Chest     ? BetweenWaistAndChest
           : y <= Head      ? AboveChest
                            : AboveHead;
}
