#pragma once

#include "core/defines/PlayDefines.h"
#include "engine/Math.h"

#include <optional>
#include <vector>

struct BowlerStats;

inline constexpr float SmallestMarkerScale = 0.5f;

// Where a bowler may aim: across and along the pitch, in metres from its middle.
struct AimingArea
{
    Vector2 min{ -1, 1 };
    Vector2 max{ 1, 8 };

    bool Contains(Vector2 place) const { return place.x >= min.x && place.x <= max.x && place.y >= min.y && place.y <= max.y; }
};

// What a bowler can do with a ball, by his figures: the better he is, the more he knows, the more it moves, and the nearer it
// comes to where he aims.
struct BowlerAbility
{
    std::vector<Defines::BowlingDeliveryType> deliveries;  // in the order in which the player is asked

    float      mostMovement = 1;  // swing or spin, from 1
    AimingArea area;
    float      markerScale = 1;
    float      markerSpeed = 20;  // metres a second, along the pitch
    float      drift       = 0;   // metres by which he misses his mark
};

// A better ball swings more: a factor from 1. With a ranked team, the points of his card decide what he knows.
BowlerAbility GetBowlerAbility(const BowlerStats& bowler, float ballFactor = 1, std::optional<int> cardPoints = {});

// The computer bowls every delivery of its bowler's type, and lands it where it aims, which may be off the pitch.
BowlerAbility GetComputersAbility(const BowlerStats& bowler);

float GetMarkerScale(int skill);
