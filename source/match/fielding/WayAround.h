#pragma once

#include "engine/Math.h"

#include <span>

// What nobody runs through: somebody who stands in the field, or a wicket.
struct Obstacle
{
    Vector3 place  = Zero;
    float   radius = 0.7f;  // metres that a runner keeps away from the middle of it
};

// Where to head for at this moment on the way to a place: there, or past the side of what stands in between.
Vector3 FindWayAround(Vector3 from, Vector3 to, std::span<const Obstacle> obstacles);

// The place itself, or one beside whoever stands there.
Vector3 FindRoomAt(Vector3 place, std::span<const Obstacle> obstacles);
