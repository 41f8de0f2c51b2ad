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

// A band along points, always facing the camera. Its texture runs once along it.
void AddStrip(DrawList& list, const View& view, const Material& material, std::span<const StripPoint> points);

// What such bands are drawn with if they have no material: their colours alone.
const Material& GetPlainStripMaterial();
