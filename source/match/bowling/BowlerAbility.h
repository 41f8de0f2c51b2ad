#pragma once

#include "core/defines/PlayDefines.h"
#include "engine/Math.h"

#include <span>

struct BowlerStats;

// Where a bowler may aim: across and along the pitch, in metres from its middle.
struct AimingArea
{
    Vector2 min{ -1, 1 };
    Vector2 max{ 1, 8 };
};

// What a bowler can do with a ball, by his figures: the better he is, the more he knows, the more it moves, and the nearer it
// comes to where he aims.
struct BowlerAbility
{
    std::span<const Defines::BowlingDeliveryType> deliveries;  // in the order in which he is asked

    float      mostMovement = 1;  // swing or spin, from 1
    AimingArea area;
    float      markerScale     = 1;
    float      markerSpeed     = 20;    // metres a second, along the pitch
    float      drift           = 0;     // metres by which he misses his mark
    float      speedBarSeconds = 1.2f;  // from bottom to top: the more, the easier it is to stop
};

// Better balls swing more, better shoes keep him behind the line: factors from 1.
struct BowlerGear
{
    float ball  = 1;
    float shoes = 1;
};

BowlerAbility GetBowlerAbility(const BowlerStats& bowler, const BowlerGear& gear = {});
