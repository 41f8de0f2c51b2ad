/*
 * Makes beards as a displaced sheet over the jaw and a texture with one cell for each style. Both
 * sides use FindSkin to turn a place in a cell into a point on the skin, and GetGrowth to tell how
 * much hair is there, so shape and picture fit together only while they share these functions and
 * the same margin. The style at index n of Paint has to be sculpted with cell n.
 */
#include "baker/cast/Beard.h"

#include "baker/cast/BodyShape.h"
#include "baker/cast/Face.h"
#include "baker/cast/Skinning.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr std::size_t CellsInRow = 4;
static_assert(CellsInRow * CellsInRow == Beard::MostStyles);
constexpr float CellMargin = 0.03f;

// A cell shows one half of the jaw, from the middle to the ear and from the cheekbone to the throat. The area around the mouth
// gets most of it.
Vector3 FindSkin(Vector2 inCell, float side = 1)
{
    // The square term spends more of the cell on the front: halfway across, the turn is only 96 *
    // (0.225 + 0.1375), about 35 of 96 degrees.
    const float turn = 96 * (0.45f * inCell.x + 0.55f * inCell.x * inCell.x);
    return BodyShape::FindSkinOfSkull(turn * side, Lerp(Lerp(-20.0f, 8.0f, turn / 96), -72.0f, inCell.y));
}

Vector2 GetCellCorner(std::size_t cell)
{
    return Vector2(cell % CellsInRow, cell / CellsInRow);
}

struct Growth
{
    float cover  = 0;  // 0 to 1
    // In millimetres, like the style.
    float length = 0;
};

Growth GetGrowth(const BeardStyle& style, Vector3 inFace)
{
    const float onChin    = Face::GetChinCover(inFace);
    // Shaved cheeks or a shaved chin remove the cover there, and the chin's own cover blends
    // between the two. With a beard on the chin only, a place with onChin 0.3 keeps 30%.
    const float kept      = Lerp(style.cheeks > 0 ? 1.0f : 0.0f, style.chin > 0 ? 1.0f : 0.0f, onChin);
    const float beard     = Face::GetBeardCover(inFace, style.shavedDown * MetresPerMillimetre) * kept;
    const float moustache = style.moustache > 0 ? Face::GetMoustacheCover(inFace) : 0;
    // It is longest along the jaw, and lies flat where it begins.
    const float fullness = Lerp(0.3f, 1.0f, SmoothStep(1.66f, 1.605f, inFace.y));
    const float length   = Lerp(style.cheeks, style.chin, SmoothStep(0.055f, 0.015f, std::abs(inFace.x))) * fullness;
    // Squaring the cover lets the length fall faster than the cover towards the edge: at half
    // cover a quarter of the length remains, so the shell ends close to the skin.
    return { std::max(beard, moustache), std::max(beard * beard * length, moustache * style.moustache * 0.5f) };
}
}

Sculpture Beard::Sculpt(const BeardStyle& style, std::size_t cell, Detail detail)
{
    const bool  isNear = detail == Detail::Near;
    const int   half = isNear ? 11 : 4, rows = isNear ? 15 : 5;
    const float aboveSkin = isNear ? 0.0018f : 0.007f;  // far models have few corners, and the jaw would show between them

    const auto getPlaceInCell = [&](int column, int row) {
        // Counts outwards from the middle column on both sides, so the two halves show the same
        // cell mirrored.
        return Vector2(std::abs(column - half), row) / Vector2(half, rows);
    };

    Cage                    cage;
    std::vector<Cage::Ring> sheet;
    for (int row = 0; row <= rows; ++row)
        sheet.push_back(cage.AddRing(2 * half + 1, [&](int column) {
            const Vector3 skin   = FindSkin(getPlaceInCell(column, row), column < half ? -1.0f : 1.0f);
            const Vector3 out    = DirectionOut(BodyShape::GetHead, skin);
            const float   length = GetGrowth(style, BodyShape::ToFace(skin)).length * MetresPerMillimetre;
            // Hair stands out and also hangs: on a near model a length of 10 mm moves the corner
            // 9.8 mm outwards and 5 mm down.
            return skin + out * (aboveSkin + length * 0.8f) - Up * (length * 0.5f);
        }));

    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < 2 * half; ++column)
        {
            std::array<int, 4>     corners{};
            std::array<Vector2, 4> texture{};
            for (std::size_t i = 0; i < corners.size(); ++i)
            {
                const int x = column + (i == 1 || i == 2), y = row + (i >= 2);
                corners[i] = sheet[static_cast<std::size_t>(y)][static_cast<std::size_t>(x)];
                // The margin keeps texture filtering from picking up the neighbouring cell. The
                // corner of cell 6 lands at (2.03 / 4, 1.03 / 4), and Paint has to undo exactly
                // this.
                texture[i] =
                    (GetCellCorner(cell) + CellMargin + getPlaceInCell(x, y) * (1 - 2 * CellMargin)) / float{ CellsInRow };
            }
            cage.AddQuad(corners, texture, Surface::Beard);
        }
    cage.ComputeNormals();
    // The sheet is open, so a point inside the head tells which side is out.
    cage.TurnNormalsAwayFrom([](Vector3) { return BodyShape::FromFace({ 0, 1.66f, 0 }); });
    cage.SkinWith(Skinning::OfHead);
    Skinning::HangOnJaw(cage);
    return cage.Finish();
}

ImageData Beard::Paint(const std::vector<BeardStyle>& styles)
{
    const AtlasSize size  = GetSize(Atlas::Beards);
    const Vector2   first = GetTexturePlace(Surface::Beard, Vector2(0)), last = GetTexturePlace(Surface::Beard, Vector2(1));
    return PaintImage(size.width, size.height, [&](Vector2 part) {
        // Staying below 1 keeps the last edge in column 3; a full 1 would give column 4, which is
        // the next row's first cell.
        const Vector2 inCells = glm::clamp((part - first) / (last - first), 0.0f, 0.9999f) * float{ CellsInRow };
        const auto    cell    = static_cast<std::size_t>(inCells.y) * CellsInRow + static_cast<std::size_t>(inCells.x);
        if (cell >= styles.size())
            return Vector4(0.8f, 0.8f, 0.8f, 0);

        // Places in the margin take the values of the cell's edge.
        const Vector2 inCell = glm::clamp((inCells - GetCellCorner(cell) - CellMargin) / (1 - 2 * CellMargin), 0.0f, 1.0f);
        const float   cover  = GetGrowth(styles[cell], BodyShape::ToFace(FindSkin(inCell))).cover;
        const float   hairs  = SoftNoise({ inCell.x * 70, inCell.y * 26, 1 }),
                    tufts    = SoftNoise({ inCell.x * 22, inCell.y * 11, 5 });
        // Noise breaks up the edge into hairs. Its root of the cover makes it vanish where nothing
        // grows, while full cover at density 1 is opaque wherever hairs is above about 0.34.
        const float alpha    = Clamp01(cover * styles[cell].density * 1.25f + (hairs - 0.62f) * 0.9f * std::sqrt(cover));
        return Vector4(::Paint(0.50f + 0.34f * hairs + 0.16f * tufts), alpha);
    });
}
