#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"
#include "match/batting/BattingGrid.h"

// Where batsmen stand, run and are safe. The striker's end lies at positive z.

inline constexpr float PoppingCrease = 8.84f;  // four feet before the stumps: beyond it the batsman is in his ground

// The batsman takes guard just outside the crease, beside the stumps.
inline constexpr float GuardZ = 8.8f;

inline constexpr float OneStep = 0.23f, TwoSteps = 0.52f;  // metres across the crease

// 1 where x points to a batsman's leg side, -1 for left-handers.
constexpr float GetLegSign(Defines::BatsmanHand hand)
{
    return hand == Defines::BatsmanHand::kLeftHand ? -1.0f : 1.0f;
}

inline Vector3 GetGuard(Defines::BatsmanHand hand)
{
    return { BatsmanLine * GetLegSign(hand), 0, GuardZ };
}

// A place in the coordinates of the batting grid, for a batsman who may have moved in the crease.
inline Vector2 ToBattingGrid(Vector3 place, Vector3 batsman, Defines::BatsmanHand hand)
{
    return { (place.x - batsman.x) * GetLegSign(hand) + BatsmanLine, place.y };
}
