#pragma once

#include "data/tables/ShowTables.h"
#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>
#include <vector>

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

// Twice: dark on the left, and on the right with a band that shines when the bails fly.
ImageData              PaintStumps(Color bandOuter, Color bandInner);
// Where a stump finds either: "stumps1" and "stumps2", a place for each of its vertices.
std::vector<UVMapping> GetStumpLights();
