#pragma once

#include "baker/painting/Painting.h"

#include <string_view>

// Capitals, digits and a few signs as pen strokes. Text is painted by its distance to the strokes, so it is sharp at
// any size, on any cloth, and can have an outline. Letters are 6 units high; lower case is written as capitals.
namespace StrokeFont
{
inline constexpr float CapitalHeight = 6;
inline constexpr float LetterGap     = 1.6f;

float GetWidth(std::string_view text, float gap = LetterGap);
float GetDistance(std::string_view text, Vector2 place, float gap = LetterGap);  // place from the lower left corner

struct Style
{
    float height    = 32;  // of capitals, in pixels
    Paint paint     = Paint(1);
    float weight    = 0.62f;  // half of a stroke's width, in units
    float slant     = 0;      // sideways for each step up
    bool  isCentred = false;
};
void Write(ImageData& image, std::string_view text, Vector2 topLeft, const Style& style);
}
