// Pictures and materials of what rooms are made of.

#include "baker/Recipe.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

namespace
{
// A picture covers one metre, so a part from 0 to 1 is also a distance in metres. The widths of
// joints and cords below rely on that.
constexpr int   SurfaceTexels = 256;  // a metre
constexpr float SurfacePixel  = 1.0f / SurfaceTexels;

// Six different boards, with the grain along them.
Vector4 PaintWood(Vector2 part)
{
    constexpr int Boards = 6;

    // At 0.4 this gives 2.4: board 2, and 0.4 of the way across it.
    const float board = std::floor(part.x * Boards), inBoard = part.x * Boards - board;
    // The noise changes 16 times faster across the board than along it, which draws it out into
    // grain. The board's number shifts it, so that the grain doesn't run on into the next board.
    const float grain = CloudNoise({ part.x * 64, part.y * 4 + board * 3, board }, 3, 64);
    const float joint = Cover(std::min(inBoard, 1 - inBoard) / Boards - SurfacePixel, 2 * SurfacePixel);
    // Grey and fairly bright, as the solid's colour tints it later. A joint takes away up to 45
    // percent.
    return Vector4(Vector3(0.80f + 0.10f * RandomAt(static_cast<int>(board)) + 0.14f * grain) * (1 - 0.45f * joint), 1);
}

Vector4 PaintCarpet(Vector2 part)
{
    // Fine noise for the fibres, and coarse, weaker noise for large patches.
    const float pile = SoftNoise({ part.x * 128, part.y * 128, 1 }, 128),
                worn = CloudNoise({ part.x * 4, part.y * 4, 2 }, 3, 4);
    return Vector4(Vector3(0.78f + 0.2f * pile + 0.06f * worn), 1);
}

Vector4 PaintBrick(Vector2 part)
{
    constexpr float Courses = 12, Length = 4;  // a metre has so many

    // Odd courses move by half a brick: course 3 gives a shift of 0.5. The number of courses is
    // even, so the pattern also fits when the picture repeats upwards.
    const float course = std::floor(part.y * Courses), shift = std::fmod(course, 2.0f) / 2;
    const float brick = std::floor(part.x * Length + shift), along = part.x * Length + shift - brick,
                up    = part.y * Courses - course;
    // Both distances are divided back into metres before they are compared, so joints are equally
    // wide in both directions although bricks are longer than high.
    const float joint = Cover(std::min(std::min(along, 1 - along) / Length, std::min(up, 1 - up) / Courses) - 0.005f, 0.004f);
    // In a shifted course the brick at the right edge has the number 4, which the remainder turns
    // into 0. So it has the same tone as its other half at the left edge, and no seam shows.
    const float clay  = 0.82f + 0.14f * RandomAt(static_cast<int>(std::fmod(brick, Length)), static_cast<int>(course)) +
                       0.05f * SoftNoise({ part.x * 64, part.y * 64, 3 }, 64);
    return Vector4(glm::mix(Vector3(clay), Vector3(0.72f), joint), 1);
}

// Cords with knots. The holes are smaller than a ball.
Vector4 PaintNet(Vector2 part)
{
    constexpr float Meshes = 20, HalfCord = 0.0026f;

    // In metres again: 20 meshes are 5 cm apart, and cords of 5.2 mm leave holes of about 4.5 cm.
    // The result becomes the alpha, while the colour stays white for tinting.
    const float cord = std::min(DistanceToStripe(part.x, Meshes), DistanceToStripe(part.y, Meshes)) / Meshes;
    return Vector4(Vector3(1), Cover(cord - HalfCord, 1.5f * SurfacePixel));
}

// Without a paint function, a surface gets a material but no picture.
struct SurfaceLook
{
    std::string_view name;
    Vector4 (*paint)(Vector2 part) = nullptr;
    std::string_view shader        = "Baked";
};

// In the order of RoomSurface
constexpr std::array SurfaceLooks{ SurfaceLook{ "Lit" }, SurfaceLook{ "Wood", &PaintWood },
                                   SurfaceLook{ "Carpet", &PaintCarpet }, SurfaceLook{ "Brick", &PaintBrick },
                                   SurfaceLook{ "Net", &PaintNet, "Netting" } };

void BakeSurfaces(Baking& baking)
{
    for (const SurfaceLook& look : SurfaceLooks)
    {
        MaterialFile      material{ .shader = std::string(look.shader) };
        const std::string picture = fmt::format("Textures/Rooms/{}", look.name);
        if (look.paint)
        {
            baking.Write(picture + ".png", WritePng(PaintImage(SurfaceTexels, SurfaceTexels, look.paint)));
            // The material names the picture without its ending. It has to repeat, because picture
            // coordinates in rooms are metres and go beyond 1.
            material.textures["_BaseMap"] = { .file = picture, .isRepeating = true };
        }
        baking.Write(fmt::format("Materials/Rooms/{}.material", look.name), WriteJson(material, JsonLayout::Indented));
    }
}

const Recipe s_Surfaces({ .names = { "surfaces of rooms" }, .bake = &BakeSurfaces });
}
