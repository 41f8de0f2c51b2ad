#pragma once

#include "baker/cast/Body.h"
#include "engine/drawing/ImageData.h"

#include <string>
#include <vector>

// Lengths are in millimetres.
struct BeardStyle
{
    std::string name;
    float       cheeks = 0, chin = 0, moustache = 0;
    float       shavedDown = 0;  // how far below the natural line on the cheeks
    float       density    = 1;  // below 1 the skin is visible through the beard
};

// A beard is a shell around the jaw, with a texture that becomes single hairs at its edge. All beards share one texture, with a
// cell for each.
namespace Beard
{
inline constexpr std::size_t MostStyles = 16;

Sculpture Sculpt(const BeardStyle& style, std::size_t cell, Detail detail);
ImageData Paint(const std::vector<BeardStyle>& styles);  // in grey, tinted by the material
}
