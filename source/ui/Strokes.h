#pragma once

#include "engine/Math.h"

#include <span>

class Canvas2D;

// Lines and dots with smooth edges, for graphics that draw themselves.

struct StrokePoint
{
    Vector2 place{ 0, 0 };
    float   width = 1;
};

void AddStroke(Canvas2D& canvas, std::span<const StrokePoint> points, Color color);
void AddDot(Canvas2D& canvas, Vector2 center, float radius, Color color, float rimWidth = 0, Color rim = {});
