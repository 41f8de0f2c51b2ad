#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>

// Bats come from a maker: his name and colours on the blade, a grip to match.
struct BatLook
{
    std::string maker;
    Color       label{ 0.1f, 0.14f, 0.35f, 1 };
    Color       accent{ 0.94f, 0.34f, 0.12f, 1 };
    Color       grip{ 0.94f, 0.34f, 0.12f, 1 };
    Color       willow{ 0.93f, 0.80f, 0.60f, 1 };
};
ImageData PaintBat(const BatLook& look);

ImageData PaintBall(Color leather);
ImageData PaintStumps(Color bandOuter, Color bandInner);
ImageData PaintHair();  // strands in grey, tinted by the material
