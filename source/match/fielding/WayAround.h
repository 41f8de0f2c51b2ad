#pragma once

#include "engine/Math.h"

#include <span>

// An obstacle for runners: a person who stands in the field, or a wicket.
struct Obstacle
{
    Vector3 place  = Zero;
    float   radius = 0.7f;  // metres between its middle and a runner
};

// The next target on the way to a place: the place itself, or a point beside the obstacle in between.
Vector3 FindWayAround(Vector3 from, Vector3 to, std::span<const Obstacle> obstacles);

// The place itself, or one beside the obstacle that stands there.
Vector3 FindRoomAt(Vector3 place, std::span<const Obstacle> obstacles);
