#pragma once

#include "baker/cast/Body.h"
#include "engine/drawing/ImageData.h"

#include <string>

// Lengths are in millimetres off the skin. Where there is none, the stubble shows that is painted on every scalp.
struct HairStyle
{
    std::string name;
    float       top = 12, sides = 6, back = 8;
    float       quiff  = 0;  // how far the front stands up
    float       fringe = 0;  // how far it falls into the forehead
    float       crest  = 0;  // how far it stands up along the middle
    float       part   = 0;  // -1 to 1: where the hair parts, from his left to his right; 0: nowhere
    float       curls  = 0;  // 0 straight, 1 a mop
    float       nape   = 0;  // how far it falls below the usual line at the back
    float       bun    = 0;  // the radius of a knot behind the crown
    float       fall   = 0;  // how far long hair hangs down from the height of the ears
};

namespace Hair
{
Sculpture Sculpt(const HairStyle& style, Detail detail);
Sculpture SculptUnderCap(const HairStyle& style, Detail detail);  // what a cap or a helmet leaves in sight

ImageData Paint();  // strands and curls in grey, tinted by the material
}
