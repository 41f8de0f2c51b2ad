#pragma once

#include "baker/Curves.h"
#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <cstdint>
#include <functional>

// Colours while they are mixed: red, green and blue as people see them, 0 to 1.
using Paint = Vector3;

Paint        FromHex(std::uint32_t redGreenBlue);  // 0xFF8800
inline Paint FromColor(Color color)
{
    return Paint(color.red, color.green, color.blue);
}

// How much of a texel lies inside a shape: 1 inside, 0 outside, soft over `softness` in the units of the distance.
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
// From the middle of the nearest of evenly spaced lines, in parts of the spacing: 0 on a line, 0.5 between two.
float DistanceToStripe(float place, float stripesPerUnit, float shift = 0);

void  SetPixel(ImageData& image, int x, int y, Paint paint, float alpha = 1);
Paint GetPixel(const ImageData& image, int x, int y);
// What lies below shows through; where nothing was, the paint stays pure.
void  BlendPixel(ImageData& image, int x, int y, Paint paint, float cover);

// Between the four nearest pixels, at parts of the picture's width and height. Transparent beyond its edges.
Vector4 SampleImage(const ImageData& image, Vector2 part);

// Calls once for each pixel's middle, in parts of the picture's width and height.
ImageData PaintImage(int width, int height, const std::function<Vector4(Vector2 part)>& paintAt);
