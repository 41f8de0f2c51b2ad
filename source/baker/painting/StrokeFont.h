#pragma once

#include "baker/painting/Painting.h"

#include <string_view>

// Capitals, digits and a few signs as strokes. Texts are painted by the distance to these strokes, so they are sharp at any
// size, and can have outlines. Letters are 6 units high; small letters are drawn as capitals.
namespace StrokeFont
{
inline constexpr float CapitalHeight = 6;
inline constexpr float LetterGap     = 1.6f;

float GetWidth(std::string_view text, float gap = LetterGap);
float GetDistance(std::string_view text, Vector2 place, float gap = LetterGap);  // `place` is relative to the lower left corner

struct Style
{
    float height    = 32;  // of capitals, in pixels
    Paint paint     = Paint(1);
    float weight    = 0.62f;  // half of a stroke's width, in units
    float slant     = 0;      // sideways shift for each unit of height
    bool  isCentred = false;
};
void Write(ImageData& image, std::string_view text, Vector2 topLeft, const Style& style);
}
