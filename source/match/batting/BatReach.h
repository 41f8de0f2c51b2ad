#pragma once

#include "engine/Math.h"

class Random;

// How a batsman brings his bat to a ball that isn't just where his stroke is made for. Across and up, in metres.
struct BatReach
{
    float   step = 0;      // across, with his feet
    Vector2 arms{ 0, 0 };  // with hands and body
    Vector2 left{ 0, 0 };  // what he doesn't reach: the ball meets the edge, or nothing
};

// `miss` is where the ball will be, seen from where the stroke would meet it.
BatReach FindReach(Vector2 miss);

// How likely a player is to edge the ball, in percent, and why.
struct EdgeRisk
{
    float badTiming = 0;
    float wrongLine = 0;  // his shot is made for another ball
};

// `usual` is what is usual for his batsman and such a shot.
EdgeRisk GetEdgeRisk(float usual, Vector2 miss, bool isPerfect);

// How far from the middle of the bat the ball is then, above 0 towards the outside edge. As many balls as are edged are missed, unless
// another part of them all is given.
float DrawBeside(float edgePercent, Random& random, float missedPart = 0.5f);
