#pragma once

#include "engine/ui/text/Outline.h"

// For each pixel the distance from a shape's edge: 128 on the edge, more inside. It can be drawn sharply at any size, also with
// outlines and shadows.
struct DistanceField
{
    // At this distance from the edge, in pixels, values reach 0 or 255.
    static constexpr int SpreadPixels = 8;

    int                       width  = 0;
    int                       height = 0;
    std::vector<std::uint8_t> values;

    DistanceField() = default;
    // The outline is in pixels of this field, and needs a margin of SpreadPixels.
    DistanceField(const Outline& outline, int fieldWidth, int fieldHeight);

    void Grow(float pixels);                // moves the edge outwards
    void Cut(const DistanceField& within);  // keeps the part that is inside both; they must have the same size
};
