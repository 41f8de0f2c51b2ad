/*
 * Builds small pieces of cloth just above the shirt, and the texture with the glyphs they show.
 * Pieces and picture share one layout of cells: the painter fills a cell, a piece takes the cell's
 * texture positions, and a list of the same positions by name lets a piece show another glyph
 * later. Each vertex of a piece is looked up on the sculpted clothes and takes its normal and bone
 * weights from there. The order of the pieces, and of the vertices within them, is part of the
 * result, because texture positions are exchanged one for one.
 */
#include "baker/cast/ShirtText.h"

#include "baker/painting/Painting.h"
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <cmath>

namespace
{
// The texture has digits on the left with the sponsor below them, and letters on the right.
constexpr Vector2 PictureSize(1024, 512);
// Five digits take 700 texels in width and two rows take 340 in height, so the sponsor at 360 is
// clear of them. Letters run from 700 to 1000 in six rows.
constexpr Vector2 DigitCell(140, 170), LetterCell(60, 73);
constexpr int     DigitsInRow = 5, LettersInRow = 5;
constexpr float   LettersFrom = DigitCell.x * DigitsInRow;

constexpr Rectangle        SponsorCell{ 0, 360, 690, 110 };
constexpr std::string_view Sponsor = "NIMBUSK AIR";

// A has index 0 and the hyphen 26, so the blank is cell 27. It moves along when characters are
// added.
constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ-";  // the cell after them is empty, for a blank

// On the shirt, in metres.
constexpr Vector2 DigitSize(0.132f, 0.205f), LetterSize(0.0285f, 0.0470f);
constexpr float   NumberBottom = 1.140f, NameBottom = 1.362f;
constexpr float   AboveCloth = 0.004f;

// Both counts must be at least 2, because positions are divided by the count minus one.
struct Grid
{
    int columns, rows;  // of vertices; digits are large enough to bend with the back
};
constexpr Grid LetterGrid{ 3, 3 }, DigitGrid{ 8, 11 };  // fine enough to bend as the cloth below does

// A character that isn't in Letters gets the blank too: 27 is column 2 of row 5, so the cell
// starts at 820, 365.
Rectangle GetLetterCell(char letter)
{
    const std::size_t found = Letters.find(letter);
    const auto        index = static_cast<int>(found == std::string_view::npos ? Letters.size() : found);
    return { LettersFrom + LetterCell.x * static_cast<float>(index % LettersInRow),
             LetterCell.y * static_cast<float>(index / LettersInRow), LetterCell.x, LetterCell.y };
}

Rectangle GetDigitCell(int digit)
{
    return { DigitCell.x * static_cast<float>(digit % DigitsInRow), DigitCell.y * static_cast<float>(digit / DigitsInRow),
             DigitCell.x, DigitCell.y };
}

// Goes row by row from the cell's top, as AddPiece does. With the inset, A covers 701 to 759 of
// the texels 700 to 760.
std::vector<Vector2> GetPlaces(const Rectangle& cell, const Grid& grid)
{
    constexpr float      Inset = 1;  // texel, so that neighbouring letters aren't visible
    std::vector<Vector2> places;
    for (int row = 0; row < grid.rows; ++row)
        for (int column = 0; column < grid.columns; ++column)
        {
            const Vector2 part(static_cast<float>(column) / static_cast<float>(grid.columns - 1),
                               static_cast<float>(row) / static_cast<float>(grid.rows - 1));
            const Vector2 room(cell.width - 2 * Inset, cell.height - 2 * Inset);
            places.push_back((Vector2(cell.x, cell.y) + Inset + room * part) / PictureSize);
        }
    return places;
}

enum class Half { Back, Front };

const Sculpture& GetClothes()
{
    static const Sculpture clothes = Body::SculptClothes(Detail::Near);
    return clothes;
}

// The shirt's surface at this place, interpolated between the corners of its triangle.
MeshVertex FindOnShirt(Half half, Vector2 place)
{
    const Sculpture& clothes  = GetClothes();
    const MeshData&  mesh     = clothes.mesh;
    const float      outwards = half == Half::Front ? 1.0f : -1.0f;
    // Places are given as a viewer sees them, with x to the right. From behind that is the model's
    // own x, from the front its mirror image.
    place.x *= -outwards;

    MeshVertex found;
    float      farthestOut = 0;
    for (std::size_t triangle = 0; triangle < clothes.surfaces.size(); ++triangle)
    {
        if (clothes.surfaces[triangle] != Surface::Shirt)
            continue;
        const MeshVertex& a = mesh.vertices[mesh.indices[triangle * 3]];
        const MeshVertex& b = mesh.vertices[mesh.indices[triangle * 3 + 1]];
        const MeshVertex& c = mesh.vertices[mesh.indices[triangle * 3 + 2]];

        // Looks along z and ignores depth. The area is signed and twice the triangle's; the
        // division cancels both, so either winding works.
        const Vector2 ab(b.position - a.position), ac(c.position - a.position), ap = place - Vector2(a.position);
        const float   area = ab.x * ac.y - ab.y * ac.x;
        if (std::abs(area) < 1e-9f)
            continue;
        const float partB = (ap.x * ac.y - ap.y * ac.x) / area, partC = (ab.x * ap.y - ab.y * ap.x) / area;
        const float partA = 1 - partB - partC;
        // The tolerance keeps a place on a shared edge from slipping between two triangles through
        // rounding.
        if (std::min({ partA, partB, partC }) < -1e-4f)
            continue;

        const Vector3 position = a.position * partA + b.position * partB + c.position * partC;
        if (position.z * outwards <= farthestOut)
            continue;
        farthestOut    = position.z * outwards;
        found          = partA >= std::max(partB, partC) ? a : partB >= partC ? b : c;  // copies the bones too
        found.normal   = glm::normalize(a.normal * partA + b.normal * partB + c.normal * partC);
        found.position = position + found.normal * AboveCloth;

        // Summed by bone, because corners may list the same bone in different slots: 200 at one
        // corner and 100 at another, with parts of 0.5, give 150.
        BoneWeights weights{};
        for (const auto& [corner, part] : { std::pair(&a, partA), std::pair(&b, partB), std::pair(&c, partC) })
            for (std::size_t i = 0; i < corner->bones.size(); ++i)
                weights[corner->bones[i]] += part * static_cast<float>(corner->weights[i]);
        SetWeights(found, weights);
    }
    // Where no triangle covers the place this is still the default vertex, so pieces must lie
    // within the shirt's outline.
    return found;
}

void AddPiece(Sculpture& text, Half half, Vector2 lowerLeft, Vector2 size, const Grid& grid, const Rectangle& cell)
{
    const auto                 first  = static_cast<std::uint32_t>(text.mesh.vertices.size());
    const std::vector<Vector2> places = GetPlaces(cell, grid);
    for (int row = 0; row < grid.rows; ++row)
        for (int column = 0; column < grid.columns; ++column)
        {
            // Row 0 is the top of the cell, but height grows upwards on the shirt.
            const Vector2 part(static_cast<float>(column) / static_cast<float>(grid.columns - 1),
                               1 - static_cast<float>(row) / static_cast<float>(grid.rows - 1));
            MeshVertex    vertex = FindOnShirt(half, lowerLeft + size * part);
            vertex.texture       = places[text.mesh.vertices.size() - first];
            text.mesh.vertices.push_back(vertex);
        }
    const auto columns = static_cast<std::uint32_t>(grid.columns);
    for (std::uint32_t row = 0; row + 1 < static_cast<std::uint32_t>(grid.rows); ++row)
        for (std::uint32_t column = 0; column + 1 < columns; ++column)
        {
            const std::uint32_t corner = first + row * columns + column;
            // With 3 columns, corner 0 gives the triangles 0, 1, 4 and 0, 4, 3.
            for (const std::uint32_t next : { 0u, 1u, columns + 1, 0u, columns + 1, columns })
                text.mesh.indices.push_back(corner + next);
            text.surfaces.insert(text.surfaces.end(), 2, Surface::Shirt);
        }
    // The vertices keep the clothes' bone numbers, so they need the clothes' bones. The one
    // submesh is replaced to cover the new indices as well.
    text.mesh.bones     = GetClothes().mesh.bones;
    text.mesh.subMeshes = { { 0, static_cast<std::uint32_t>(text.mesh.indices.size()) } };
}

// All letters have the same width, so the narrow I gets bars at both ends.
float DistanceToGlyph(std::string_view glyph, Vector2 fromMiddle, float room)
{
    constexpr float HalfHeight = StrokeFont::CapitalHeight / 2, HalfBar = 1.15f;
    if (glyph == "I")
    {
        const Vector2 quarter = glm::abs(fromMiddle);
        return std::min(DistanceToLine(quarter, { 0, 0 }, { 0, HalfHeight }),
                        DistanceToLine(quarter, { 0, HalfHeight }, { HalfBar, HalfHeight }));
    }
    // Squeezes a glyph that is too wide: with width 20 and room 10, an offset of 5 reads the font
    // at 5 / 0.5 + 10 = 20, its right end.
    const float width = StrokeFont::GetWidth(glyph), narrower = std::min(1.0f, room / width);
    return StrokeFont::GetDistance(glyph, { fromMiddle.x / narrower + width / 2, HalfHeight - fromMiddle.y });
}

void PaintGlyph(ImageData& picture, std::string_view glyph, const Rectangle& cell, float height, float outlineWidth)
{
    constexpr float Weight = 0.68f, EdgeGrey = 0.22f;
    const float     unitsPerPixel = StrokeFont::CapitalHeight / height;
    const float     room          = (cell.width - 6) * unitsPerPixel - 2 * (Weight + outlineWidth);
    const Vector2   middle(cell.x + cell.width / 2, cell.y + cell.height / 2);
    for (int y = static_cast<int>(cell.y); y < static_cast<int>(cell.y + cell.height); ++y)
        for (int x = static_cast<int>(cell.x); x < static_cast<int>(cell.x + cell.width); ++x)
        {
            // Weight is half the stroke's thickness, so this is the distance from the stroke's
            // edge in texels, negative inside.
            const float distance =
                (DistanceToGlyph(glyph, (Vector2(x, y) + 0.5f - middle) * unitsPerPixel, room) - Weight) / unitsPerPixel;
            const float grey  = outlineWidth > 0 ? Lerp(EdgeGrey, 1.0f, Cover(distance, 1.5f)) : 1;
            const float alpha = Cover(distance - outlineWidth / unitsPerPixel, 1.5f);
            // Transparent texels must be bright too, because they mix with the letters when the texture is drawn small.
            SetPixel(picture, x, y, Paint(distance * unitsPerPixel > 2 * outlineWidth ? 1 : grey), alpha);
        }
}
}

Sculpture ShirtText::Sculpt(Number number)
{
    // The order in which the match writes letters: the first, then from the last back to the fourth, then the second and third.
    constexpr std::array<int, LettersOfName> LetterOrder{ 0, 9, 8, 7, 6, 5, 4, 3, 1, 2 };

    Sculpture text;
    for (const int letter : LetterOrder)
    {
        // Letter 0 starts at -5 * 0.0285 = -0.1425 and letter 9 ends at 0.1425, so the name is
        // centred.
        const float left = (static_cast<float>(letter) - LettersOfName / 2.0f) * LetterSize.x;
        AddPiece(text, Half::Back, { left, NameBottom }, LetterSize, LetterGrid, GetLetterCell(' '));
    }
    // The right digit comes first.
    const std::vector<float> digits =
        number == Number::TwoDigits ? std::vector<float>{ 0, -DigitSize.x } : std::vector<float>{ -DigitSize.x / 2 };
    for (const float left : digits)
        AddPiece(text, Half::Back, { left, NumberBottom }, DigitSize, DigitGrid, GetDigitCell(0));
    return text;
}

Sculpture ShirtText::SculptCountryCard()
{
    constexpr Vector2 Size   = LetterSize * 0.9f;
    constexpr float   Bottom = 1.425f;  // above the name, because many kits have a pattern below the number

    Sculpture card;
    for (const float left : { -1.5f, -0.5f, 0.5f })
        AddPiece(card, Half::Back, { left * Size.x, Bottom }, Size, LetterGrid, GetLetterCell(' '));
    return card;
}

// The left edge has a negative x here too, as FindOnShirt mirrors places for the front. GetGlyphs
// has no entry for this cell.
Sculpture ShirtText::SculptSponsorCard()
{
    constexpr Vector2 Size(0.21f, 0.036f);
    constexpr float   Bottom = 1.125f;

    Sculpture card;
    AddPiece(card, Half::Front, { -Size.x / 2, Bottom }, Size, { 9, 3 }, SponsorCell);
    return card;
}

ImageData ShirtText::Paint()
{
    constexpr float DigitHeight = 126, LetterHeight = 54, SponsorHeight = 62, Outline = 0.24f;

    ImageData picture = PaintImage(static_cast<int>(PictureSize.x), static_cast<int>(PictureSize.y),
                                   [](Vector2) { return Vector4(1, 1, 1, 0); });
    for (int digit = 0; digit <= 9; ++digit)
        PaintGlyph(picture, std::to_string(digit), GetDigitCell(digit), DigitHeight, Outline);
    for (const char letter : Letters)
        PaintGlyph(picture, std::string(1, letter), GetLetterCell(letter), LetterHeight, 0);
    PaintGlyph(picture, Sponsor, SponsorCell, SponsorHeight, 0);
    return picture;
}

// DL, DR and S give the same places for a digit and differ in name alone. The grids must be those
// used in Sculpt: 9 places for a letter, 88 for a digit.
std::vector<UVMapping> ShirtText::GetGlyphs()
{
    std::vector<UVMapping> glyphs;
    for (const char letter : std::string(Letters) + ' ')
        glyphs.push_back({ std::string(1, letter), GetPlaces(GetLetterCell(letter), LetterGrid) });
    for (const char* kind : { "DL", "DR", "S" })
        for (int digit = 0; digit <= 9; ++digit)
            glyphs.push_back({ kind + std::to_string(digit), GetPlaces(GetDigitCell(digit), DigitGrid) });
    return glyphs;
}
