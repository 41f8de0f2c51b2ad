#pragma once

#include "engine/Math.h"

#include <cstdint>

// What a piece of a model is: painters choose by it, and it has a patch of its own in a texture.
enum class Surface : std::uint8_t {
    Shirt,
    Sleeve,
    Hips,
    Legs,
    Shoe,
    Sole,
    Lining,
    Cap,
    CapPeak,
    Helmet,
    HelmetPeak,
    Grille,
    Strap,
    Webbing,
    Pad,
    KeeperPad,
    Glove,
    GloveFinger,
    KeeperGlove,
    KeeperFinger,
    Hat,
    HatBrim,

    Face,
    Ear,
    Arm,
    Finger,

    Hair,
    Curls,
    Beard,
    Blade,
    Handle,
    Ball,
    Stump,

    Count
};

// Surfaces of one texture are painted together: all that a team wears, a face, one bat.
enum class Atlas : std::uint8_t { Kit, Face, Arms, Hair, Beards, Bat, Ball, Stumps, Count };

struct AtlasSize
{
    int width = 0, height = 0;
};
AtlasSize GetSize(Atlas atlas);

struct SurfaceInfo
{
    Surface   surface;
    Atlas     atlas;
    Rectangle patch;       // in texels of its atlas
    float     gloss  = 0;  // 0 wool, 1 wet glass
    bool      isSkin = false;
};
const SurfaceInfo& GetInfo(Surface surface);

// The texture coordinate of a place within a surface's patch, which runs from 0 to 1 both ways. A margin keeps
// neighbours from bleeding in when the texture is drawn small.
Vector2 GetTexturePlace(Surface surface, Vector2 part);
