#pragma once

#include "engine/Math.h"

class Random;

// How a batsman brings the bat to a ball that isn't where the stroke expects it. Across and up, in metres.
struct BatReach
{
    float   step = 0;      // across, with his feet
    Vector2 arms{ 0, 0 };  // with hands and body
    Vector2 left{ 0, 0 };  // what the batsman can't reach: the ball meets the edge, or nothing
};

// `miss` is the way from where the stroke would meet the ball to where the ball will be.
BatReach FindReach(Vector2 miss);

// How likely a player is to edge the ball, in percent, and why.
struct EdgeRisk
{
    float badTiming = 0;
    float wrongLine = 0;  // the shot doesn't suit this ball
};

// `usual` is the percentage for this batsman and kind of shot.
EdgeRisk GetEdgeRisk(float usual, Vector2 miss, bool isPerfect);

inline constexpr float EdgeMetres = 0.125f;  // from the middle of the bat to a ball on its edge

// Draws how far from the middle of the bat the ball is; above 0 is towards the outside edge. `missedPart` of the balls that go
// beside it miss the bat, the others are edged. Some of those that beat the outside edge pass it closely.
float DrawBeside(float edgePercent, Random& random, float missedPart = 0.5f);
