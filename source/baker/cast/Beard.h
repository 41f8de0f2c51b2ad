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
    float       shavedDown = 0;  // from the natural line on the cheeks
    float       density    = 1;  // below 1 the skin shows through
};

// A beard is a shell around the jaw whose picture thins out into single hairs. All beards share one picture, a cell each.
namespace Beard
{
inline constexpr std::size_t MostStyles = 16;

Sculpture Sculpt(const BeardStyle& style, std::size_t cell, Detail detail);
ImageData Paint(const std::vector<BeardStyle>& styles);  // in grey, tinted by the material
}
