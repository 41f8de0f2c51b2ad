#pragma once

#include "baker/Curves.h"
#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <cstdint>
#include <functional>

// A colour for mixing: red, green and blue from 0 to 1, as displayed.
using Paint = Vector3;

Paint        FromHex(std::uint32_t redGreenBlue);  // 0xFF8800
inline Paint FromColor(Color color)
{
    return Paint(color.red, color.green, color.blue);
}

// How much a shape covers a texel: 1 inside, 0 outside, with a smooth edge of width `softness`, in the unit of `distance`.
inline float Cover(float distance, float softness)
{
    return Clamp01(0.5f - distance / softness);
}
inline void PaintOver(Paint& ground, Paint paint, float cover)
{
    ground = glm::mix(ground, paint, Clamp01(cover));
}

float DistanceToLine(Vector2 place, Vector2 from, Vector2 to);
float DistanceToBox(Vector2 place, Vector2 center, Vector2 halfSize);
// The distance to the nearest of evenly spaced lines, in parts of their spacing: 0 on a line, 0.5 between two.
float DistanceToStripe(float place, float stripesPerUnit, float shift = 0);

void  SetPixel(ImageData& image, int x, int y, Paint paint, float alpha = 1);
Paint GetPixel(const ImageData& image, int x, int y);
// Draws over an existing pixel. On transparent pixels, the colour isn't mixed with anything.
void  BlendPixel(ImageData& image, int x, int y, Paint paint, float cover);

// Interpolates between the four nearest pixels. `part` is in parts of the picture's width and height. Transparent outside the
// picture.
Vector4 SampleImage(const ImageData& image, Vector2 part);

// Calls `paintAt` for the middle of each pixel, in parts of the picture's width and height.
ImageData PaintImage(int width, int height, const std::function<Vector4(Vector2 part)>& paintAt);
