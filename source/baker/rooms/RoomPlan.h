#pragma once

#include "engine/Math.h"

#include <map>
#include <string>
#include <vector>

// The material of a solid. Its picture repeats each metre, and is tinted with the solid's colour. Nets are transparent.
enum class RoomSurface { Plain, Wood, Carpet, Brick, Net };
inline constexpr std::size_t RoomSurfaces = 5;

// A box, or an upright cylinder that fits into it. In metres.
struct RoomSolid
{
    Vector3 at   = Zero;  // the middle of its lower side
    Vector3 size = Zero;
    float   yaw  = 0;  // degrees
    Color   color;
    bool    isRound = false;
    float   glow    = 0;  // above 0: its own constant brightness, and no shadow

    RoomSurface surface = RoomSurface::Plain;
};

// Repeats a solid, each time `step` further.
struct RoomRepeat
{
    int     count = 1;
    Vector3 step  = Zero;
};

struct RoomPlacement
{
    std::string             thing;
    Vector3                 at  = Zero;
    float                   yaw = 0;
    std::vector<RoomRepeat> repeats;  // the second one repeats the results of the first: seats, then rows
};

struct RoomLamp
{
    Vector3                 at          = Zero;
    Vector3                 towards     = -Up;  // a direction
    float                   coneDegrees = 100;  // its whole width
    Color                   color{ 1, 0.95f, 0.86f, 1 };
    float                   strength = 8;  // brightness at a distance of one metre; 1 shows colours unchanged
    std::vector<RoomRepeat> repeats;
};

struct RoomPlan
{
    Color                                         ambient{ 0.5f, 0.5f, 0.55f, 1 };  // if no object is near
    float                                         cellMetres = 0.2f;                // the resolution of light and shadow
    std::vector<RoomSolid>                        solids;
    std::map<std::string, std::vector<RoomSolid>> things;  // furniture, relative to its own origin
    std::vector<RoomPlacement>                    placements;
    std::vector<RoomLamp>                         lamps;
};
