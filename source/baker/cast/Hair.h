#pragma once

#include "baker/cast/Body.h"
#include "engine/drawing/ImageData.h"

#include <string>

// Lengths are the thickness above the skin, in millimetres. At 0, only the stubble is visible that is painted on every scalp.
struct HairStyle
{
    std::string name;
    float       top = 12, sides = 6, back = 8;
    float       quiff  = 0;  // how far the hair at the front stands up
    float       fringe = 0;  // how far hair falls over the forehead
    float       crest  = 0;  // how far hair along the middle stands up
    float       part   = 0;  // the place of the parting, from -1 at his left to 1 at his right; 0: none
    float       curls  = 0;  // 0: straight, 1: very curly
    float       nape   = 0;  // how far hair hangs below the usual line at the back
    float       bun    = 0;  // the radius of a knot behind the crown
    float       fall   = 0;  // how far long hair hangs down, from the height of the ears
};

namespace Hair
{
Sculpture Sculpt(const HairStyle& style, Detail detail);
Sculpture SculptUnderCap(const HairStyle& style, Detail detail);  // the part that is visible below a cap or helmet

ImageData Paint();  // strands and curls in grey, tinted by the material
}
