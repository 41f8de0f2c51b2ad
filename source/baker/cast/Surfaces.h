#pragma once

#include "engine/Math.h"

#include <cstdint>

// The part of a model. It decides how it is painted, and has its own patch of a texture.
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

// Surfaces with a common texture: everything a team wears, a face, a bat.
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

// The texture coordinate of a position in the surface's patch, from 0 to 1 in both directions. It leaves out a margin, so that
// neighbouring patches don't mix when the texture is drawn small.
Vector2 GetTexturePlace(Surface surface, Vector2 part);
