#pragma once

#include "engine/Math.h"

#include <span>

class DrawList;
class Material;
struct View;

struct StripPoint
{
    Vector3 place = Zero;
    float   width = 0;  // metres
    Color   color;
};

// Draws a band along some points that always faces the camera. The texture covers its whole length.
void AddStrip(DrawList& list, const View& view, const Material& material, std::span<const StripPoint> points);

// The material for bands without one: only their colours.
const Material& GetPlainStripMaterial();
