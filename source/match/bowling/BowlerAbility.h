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

// What a bowler can do, from his skills: better bowlers know more deliveries, move the ball more, and land it nearer to where
// they aim.
struct BowlerAbility
{
    std::vector<Defines::BowlingDeliveryType> deliveries;  // in the order in which the player is asked

    float      mostMovement = 1;  // the most swing or spin that can be chosen, from 1
    AimingArea area;
    float      markerScale = 1;
    float      markerSpeed = 20;  // metres a second, along the pitch
    float      drift       = 0;   // metres by which the ball misses the chosen place
};

// `ballFactor` is how much more a better ball from the kit bag swings, from 1. In a ranked team, the points of the bowler's
// card decide which deliveries he knows.
BowlerAbility GetBowlerAbility(const BowlerStats& bowler, float ballFactor = 1, std::optional<int> cardPoints = {});

// The computer knows every delivery of its bowler's type, and lands the ball exactly where it aims, which may be off the pitch.
BowlerAbility GetComputersAbility(const BowlerStats& bowler);

float GetMarkerScale(int skill);
