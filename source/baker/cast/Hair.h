#pragma once

#include "baker/cast/Body.h"

#include <string>

// Lengths are in millimetres off the skin.
struct HairStyle
{
    std::string name;
    float       top = 12, sides = 6, back = 8;
    float       quiff = 0;  // how far the front stands up
    float       part  = 0;  // -1 to 1: where the hair parts, from his left to his right; 0: nowhere
    float       curls = 0;  // 0 straight, 1 a mop
    float       nape  = 0;  // how far it falls below the usual line at the back
};

struct BeardStyle
{
    std::string name;
    float       cheeks = 0, chin = 0, moustache = 0;
};

namespace Hair
{
Sculpture Sculpt(const HairStyle& style, Detail detail);
Sculpture SculptUnderCap(const HairStyle& style, Detail detail);  // what a cap or a helmet leaves in sight
Sculpture SculptBeard(const BeardStyle& style, Detail detail);
}
