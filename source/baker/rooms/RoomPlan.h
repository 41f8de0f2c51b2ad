#pragma once

#include "engine/Math.h"

#include <map>
#include <string>
#include <vector>

// What a solid is made of: its picture repeats each metre, and takes the solid's colour. One can see through a net.
enum class RoomSurface { Plain, Wood, Carpet, Brick, Net };
inline constexpr std::size_t RoomSurfaces = 5;

// A box, or an upright cylinder within that box. Metres.
struct RoomSolid
{
    Vector3 at   = Zero;  // the middle of its foot
    Vector3 size = Zero;
    float   yaw  = 0;  // degrees
    Color   color;
    bool    isRound = false;
    float   glow    = 0;  // above 0 it has this brightness whatever shines on it, and throws no shadow

    RoomSurface surface = RoomSurface::Plain;
};

// One after the other, `step` apart.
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
    std::vector<RoomRepeat> repeats;  // the second repeats all of the first: seats, then rows
};

struct RoomLamp
{
    Vector3                 at          = Zero;
    Vector3                 towards     = -Up;  // a direction
    float                   coneDegrees = 100;  // its whole width
    Color                   color{ 1, 0.95f, 0.86f, 1 };
    float                   strength = 8;  // the brightness a metre away; 1 shows a colour as it is
    std::vector<RoomRepeat> repeats;
};

struct RoomPlan
{
    Color                                         ambient{ 0.5f, 0.5f, 0.55f, 1 };  // where nothing is near
    float                                         cellMetres = 0.2f;                // how fine light and shadow are
    std::vector<RoomSolid>                        solids;
    std::map<std::string, std::vector<RoomSolid>> things;  // furniture, each around its own origin
    std::vector<RoomPlacement>                    placements;
    std::vector<RoomLamp>                         lamps;
};
