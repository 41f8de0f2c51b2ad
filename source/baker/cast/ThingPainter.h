#pragma once

#include "data/tables/ShowTables.h"
#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>
#include <vector>

// The look of a bat: its maker's name and colours on the blade, and a matching grip.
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

// Paints stumps and bails twice: dark on the left, and on the right with a lit band for a broken wicket.
ImageData              PaintStumps(Color bandOuter, Color bandInner);
// The texture positions of both, for each vertex of a stump: "stumps1" is dark, "stumps2" lit.
std::vector<UVMapping> GetStumpLights();
