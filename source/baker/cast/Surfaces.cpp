/*
 * Holds the layout of the textures: how large each atlas is, and which patch, gloss and skin flag
 * each surface has. Lookups use the enum's value directly as an index, so the tables must follow
 * the order of the enums. A texture coordinate is found from a surface through its row to its
 * atlas, and then scaled by that atlas's size.
 */
#include "baker/cast/Surfaces.h"

#include <array>

namespace
{
constexpr float PatchMarginTexels = 2.5f;

// In the order of Atlas. The assertion below compares only the number of rows, so two swapped rows
// would still compile and give each atlas the other's size.
constexpr std::array AtlasSizes{
    AtlasSize{ 1024, 1024 },  // kit
    AtlasSize{ 320, 384 },    // face: one half of it, for both
    AtlasSize{ 320, 384 },    // arms
    AtlasSize{ 384, 256 },    // hair
    AtlasSize{ 512, 512 },    // all beards
    AtlasSize{ 256, 1024 },   // bat
    AtlasSize{ 256, 128 },    // ball
    AtlasSize{ 128, 256 },    // stumps, twice
};
static_assert(AtlasSizes.size() == static_cast<std::size_t>(Atlas::Count));

// In the order of Surface, which the assertion below can't check either. The patches of the kit
// fill its 1024 by 1024 texels without gap or overlap, so one can grow only if a neighbour
// shrinks. The stump has just the left half of its atlas, as PaintStumps fills the right half with
// the lit copy.
constexpr std::array SurfaceRows{
    //           surface                 atlas          x    y    width height  gloss  skin
    SurfaceInfo{ Surface::Shirt, Atlas::Kit, { 0, 0, 640, 448 }, 0.08f },
    SurfaceInfo{ Surface::Sleeve, Atlas::Kit, { 640, 0, 384, 176 }, 0.08f },
    SurfaceInfo{ Surface::Hips, Atlas::Kit, { 0, 448, 640, 80 }, 0.08f },
    SurfaceInfo{ Surface::Legs, Atlas::Kit, { 640, 176, 384, 400 }, 0.08f },
    SurfaceInfo{ Surface::Shoe, Atlas::Kit, { 640, 576, 256, 128 }, 0.35f },
    SurfaceInfo{ Surface::Sole, Atlas::Kit, { 896, 576, 64, 64 }, 0.20f },
    SurfaceInfo{ Surface::Lining, Atlas::Kit, { 960, 576, 64, 64 }, 0.05f },

    SurfaceInfo{ Surface::Cap, Atlas::Kit, { 320, 528, 320, 224 }, 0.08f },
    SurfaceInfo{ Surface::CapPeak, Atlas::Kit, { 896, 896, 128, 64 }, 0.08f },
    SurfaceInfo{ Surface::Helmet, Atlas::Kit, { 0, 528, 320, 224 }, 0.75f },
    SurfaceInfo{ Surface::HelmetPeak, Atlas::Kit, { 896, 960, 128, 64 }, 0.75f },
    SurfaceInfo{ Surface::Grille, Atlas::Kit, { 960, 640, 64, 64 }, 0.90f },
    SurfaceInfo{ Surface::Strap, Atlas::Kit, { 896, 640, 64, 32 }, 0.10f },
    SurfaceInfo{ Surface::Webbing, Atlas::Kit, { 896, 672, 64, 32 }, 0.10f },

    SurfaceInfo{ Surface::Pad, Atlas::Kit, { 640, 704, 256, 320 }, 0.28f },
    SurfaceInfo{ Surface::KeeperPad, Atlas::Kit, { 0, 752, 256, 272 }, 0.28f },
    SurfaceInfo{ Surface::Glove, Atlas::Kit, { 256, 752, 192, 136 }, 0.28f },
    SurfaceInfo{ Surface::GloveFinger, Atlas::Kit, { 896, 704, 128, 96 }, 0.28f },
    SurfaceInfo{ Surface::KeeperGlove, Atlas::Kit, { 256, 888, 192, 136 }, 0.28f },
    SurfaceInfo{ Surface::KeeperFinger, Atlas::Kit, { 896, 800, 128, 96 }, 0.28f },
    SurfaceInfo{ Surface::Hat, Atlas::Kit, { 448, 752, 192, 136 }, 0.08f },
    SurfaceInfo{ Surface::HatBrim, Atlas::Kit, { 448, 888, 192, 136 }, 0.08f },

    SurfaceInfo{ Surface::Face, Atlas::Face, { 0, 0, 288, 384 }, 0.13f, true },
    SurfaceInfo{ Surface::Ear, Atlas::Face, { 288, 0, 32, 64 }, 0.13f, true },
    SurfaceInfo{ Surface::Arm, Atlas::Arms, { 0, 0, 256, 384 }, 0.20f, true },
    SurfaceInfo{ Surface::Finger, Atlas::Arms, { 256, 0, 64, 128 }, 0.20f, true },

    SurfaceInfo{ Surface::Hair, Atlas::Hair, { 0, 0, 384, 128 }, 0.06f },
    SurfaceInfo{ Surface::Curls, Atlas::Hair, { 0, 128, 384, 128 }, 0.02f },
    SurfaceInfo{ Surface::Beard, Atlas::Beards, { 0, 0, 512, 512 }, 0.02f },
    SurfaceInfo{ Surface::Blade, Atlas::Bat, { 0, 0, 192, 1024 }, 0.35f },
    SurfaceInfo{ Surface::Handle, Atlas::Bat, { 192, 0, 64, 512 }, 0.20f },
    SurfaceInfo{ Surface::Ball, Atlas::Ball, { 0, 0, 256, 128 }, 0.80f },
    SurfaceInfo{ Surface::Stump, Atlas::Stumps, { 0, 0, 64, 256 }, 0.40f },
};
static_assert(SurfaceRows.size() == static_cast<std::size_t>(Surface::Count));
}

AtlasSize GetSize(Atlas atlas)
{
    return AtlasSizes[static_cast<std::size_t>(atlas)];
}

// The reference points into a constant table, so it stays valid. Surface::Count has no row and
// must not be passed.
const SurfaceInfo& GetInfo(Surface surface)
{
    return SurfaceRows[static_cast<std::size_t>(surface)];
}

Vector2 GetTexturePlace(Surface surface, Vector2 part)
{
    const SurfaceInfo& info   = GetInfo(surface);
    const AtlasSize    size   = GetSize(info.atlas);
    // The margin is taken from both ends, so `room` is 5 texels smaller than the patch. For the
    // ear, 32 texels wide from 288, part.x = 0 gives texel 290.5 and part.x = 1 gives 317.5;
    // divided by the atlas's 320, that is about 0.908 and 0.992.
    const Vector2      corner = Vector2(info.patch.x, info.patch.y) + PatchMarginTexels;
    const Vector2      room   = Vector2(info.patch.width, info.patch.height) - 2 * PatchMarginTexels;
    return (corner + room * part) / Vector2(size.width, size.height);
}
