#pragma once

#include "engine/ui/text/Outline.h"

// How far from a shape's edge each pixel lies: 128 on the edge, more inside. Drawn at any size it stays sharp, and
// outlines and shadows come for nothing.
struct DistanceField
{
    // Beyond this many pixels from the edge a value stays 0 or 255.
    static constexpr int SpreadPixels = 8;

    int                       width  = 0;
    int                       height = 0;
    std::vector<std::uint8_t> values;

    DistanceField() = default;
    // The outline is in pixels of this field. Leave SpreadPixels around it.
    DistanceField(const Outline& outline, int fieldWidth, int fieldHeight);

    void Grow(float pixels);                // moves the edge outwards
    void Cut(const DistanceField& within);  // leaves what lies in both; they are of one size
};
